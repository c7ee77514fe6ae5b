import type { UI_TEXTS_DE } from "./texts/de";

/** The shared texts. Not all of them are on a screen: where a view has a table of its own, that one counts. */
type Texts = typeof UI_TEXTS_DE;

/** What a language leaves out on purpose: screens show something else, or nothing, in its place. */
interface LeftOut {
  en: never;
  es: never;
  fr: "safe_ui.newNote" | "season";
  it: "safe_ui.newNote" | "season";
}

type Below<Path, Name extends string> = Path extends `${Name}.${infer Rest}` ? Rest : never;

type Without<Table, Path> = {
  [Name in keyof Table & string as Name extends Path ? never : Name]: Table[Name] extends
    | string
    | readonly string[]
    ? Table[Name]
    : Without<Table[Name], Below<Path, Name>>;
};

/** The German table is the measure: a language that lacks one of its keys doesn't compile. */
export type UiTexts<Lang extends keyof LeftOut> = Without<Texts, LeftOut[Lang]>;

/** The dotted paths of a table's texts and lists. */
type KeysOf<Table, Value, Path extends string = ""> = {
  [Name in keyof Table & string]: Table[Name] extends Value
    ? `${Path}${Name}`
    : Table[Name] extends string | readonly string[]
      ? never
      : KeysOf<Table[Name], Value, `${Path}${Name}.`>;
}[keyof Table & string];

export type ListKey = KeysOf<Texts, readonly string[]>;
export type TextKey = KeysOf<Texts, string>;

/** Looks a text or a list up; what a table lacks gives the empty text. */
export interface Translate {
  (key: ListKey): readonly string[] | "";
  (key: TextKey): string;
}
