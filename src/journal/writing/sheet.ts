import type { NewEntry } from "../entries/context";
import type { JournalEntry } from "../entry";

/**
 * What belongs to one entry while somebody writes on it. It outlives its page until everything on it is
 * stored. Whatever belongs to an entry holds on to its sheet, so nothing reaches another entry.
 */
export interface Sheet<Fields> {
  /** Given before the first try to store it; every later try keeps it. */
  id: string;
  /** Its next id, should its entry be gone or changed by somebody else. */
  spareId: string;
  /** The journal holds the entry. */
  isStored: boolean;
  /** As it stands. Replaced whole by every change, never changed in place. */
  fields: Fields;
  /** As it was filled in or last stored. */
  saved: Fields;
  /** The stamp of the stored record that `saved` stands for. */
  savedStamp?: string;
  /** The stamps of the saves since: one that failed may still have come through. */
  tried: string[];
  /** Pictures and recordings that are still being stored: saves wait for them. */
  making: Set<Promise<unknown>>;
  isRecording: boolean;
  isOpen: boolean;
  /** Thrown away on purpose, or about to be. */
  isDropped: boolean;
  hasFailed: boolean;
  isSaving: boolean;
  savedAt: Date | null;
}

/** Means nothing once the window has died. */
export const NOT_PUT_DOWN = [
  "saved",
  "making",
  "isRecording",
  "isOpen",
  "isDropped",
  "hasFailed",
  "isSaving",
  "savedAt",
] as const satisfies (keyof Sheet<unknown>)[];

/** What is put down of a sheet for the case that the app dies; a kind's own marks go with it. */
export type PutDownSheet<S extends Sheet<unknown>> = Omit<S, (typeof NOT_PUT_DOWN)[number]>;

/** What the saves have to know of one kind of writing. */
export interface WritingKind<Fields, S extends Sheet<Fields>> {
  /** Tells its files of unsaved text from those of other kinds. */
  fileEnding: string;
  isSame(a: Fields, b: Fields): boolean;
  /** The same text, though the journal may have given it a title or a cover since. */
  isSameText(a: Fields, b: Fields): boolean;
  /** Nothing is written that would make an entry. */
  isBlank(fields: Fields): boolean;
  /** An empty form of the same kind. */
  blankLike(fields: Fields): Fields;
  /** What a stored entry holds; nothing when it is of another kind by now. */
  read(entry: JournalEntry, like: Fields): Fields | undefined;
  /** What a save writes of these fields, and how they stand once it has. */
  toStore(sheet: S, fields: Fields, listed: JournalEntry[]): Promise<{ entry: NewEntry; fields: Fields }>;
  /** The first thing is written on a new sheet. */
  begin?(sheet: S): void;
  /** Fields that come back from a file. */
  revive?(fields: Fields): Fields;
}

export const newSheet = <Fields>(fields: Fields): Sheet<Fields> => ({
  id: crypto.randomUUID(),
  spareId: crypto.randomUUID(),
  isStored: false,
  fields,
  saved: fields,
  tried: [],
  making: new Set(),
  isRecording: false,
  isOpen: false,
  isDropped: false,
  hasFailed: false,
  isSaving: false,
  savedAt: null,
});
