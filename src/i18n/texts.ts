import type { UI_TEXTS_DE } from "./texts/de";

type Texts = typeof UI_TEXTS_DE;

/** The German table is the measure: a language that lacks one of its keys doesn't compile. */
export type UiTexts = Texts;

type PartOf<Table> = {
  [Name in keyof Table]?: Table[Name] extends string | readonly string[] ? Table[Name] : PartOf<Table[Name]>;
};

/** A table that is still being written. */
export type GivenTexts = PartOf<Texts>;

/** The dotted paths of a table's texts and lists. */
type KeysOf<Table, Value, Path extends string = ""> = {
  [Name in keyof Table & string]: Table[Name] extends Value
    ? `${Path}${Name}`
    : Table[Name] extends string | readonly string[]
      ? never
      : KeysOf<Table[Name], Value, `${Path}${Name}.`>;
}[keyof Table & string];

/** Keys that screens ask for and no table holds; the screens' own texts show. */
type UnwrittenKey =
  | "auth.patternSuccess"
  | "days"
  | "home.currentWeek"
  | "home.quickActions.newEntry"
  | "journal.addImage"
  | "journal.deleteConfirm.message"
  | "journal.deleteConfirm.title"
  | "journal.dragToEditor"
  | "journal.quillaby.lockedStatus"
  | "journal.saveError"
  | "journal.spotify.addSong"
  | "login.cancel"
  | "login.otpDesc"
  | "login.passkeySignIn"
  | "login.usePasskey"
  | "login.usePasswordInstead"
  | "login.verifyTOTP"
  | "safe.encryptionMethodSelected"
  | "safe.youHaveSelected"
  | "sidebar.more"
  | `spotify.${string}`
  | "stats.title";

export type ListKey = KeysOf<Texts, readonly string[]>;
export type TextKey = KeysOf<Texts, string> | UnwrittenKey;

/** Looks a text or a list up; what a table lacks gives the empty text. */
export interface Translate {
  (key: ListKey): readonly string[] | "";
  (key: TextKey): string;
}
