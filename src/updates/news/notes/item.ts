import type { LanguageCode } from "#/lib/text";

export type NoteItem = Record<LanguageCode, string>;

export type SectionKey = "new" | "changed" | "fixed" | "fixes" | "improved";

/** What changed in one version, in the order in which it is told. */
export type VersionItems = Partial<Record<SectionKey, readonly NoteItem[]>>;

/** One line of the release notes in German, English, Spanish, French and Italian. */
export const item = (de: string, en: string, es: string, fr: string, it: string): NoteItem => ({
  de,
  en,
  es,
  fr,
  it,
});
