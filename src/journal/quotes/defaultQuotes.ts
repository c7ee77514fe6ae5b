import { type LanguageCode, pick } from "#/lib/text";
import { ENGLISH } from "./english";
import { FRENCH } from "./french";
import { GERMAN } from "./german";
import { ITALIAN } from "./italian";
import { SPANISH } from "./spanish";

/**
 * The gratitude quotes of everyone who has written down none of their own. An entry finds its quote by the
 * place in its list, the same one in every language: reword one, but never move, add or remove one.
 */
export const DEFAULT_QUOTES: Record<LanguageCode, readonly string[]> = {
  de: GERMAN,
  en: ENGLISH,
  es: SPANISH,
  fr: FRENCH,
  it: ITALIAN,
};

/** People who have written quotes of their own see only those. */
export const quotesFor = (lang: string, own: readonly string[] | undefined): readonly string[] =>
  own?.length ? own : pick(lang, DEFAULT_QUOTES);
