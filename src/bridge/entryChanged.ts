import type { JournalEntry } from "#/journal/entry";

/** Somebody else has written the entry since it was read. Nothing of the refused change is stored. */
export class EntryChangedError extends Error {
  override name = "EntryChangedError";
  /** The record as it stands. */
  readonly entry: JournalEntry;

  constructor(entry: JournalEntry) {
    super("The entry was changed elsewhere");
    this.entry = entry;
  }
}

/** A writer without a stamp asks for no comparison. */
export const isKnown = ({ updatedAt }: JournalEntry, knownStamp: string | undefined): boolean =>
  knownStamp === undefined || updatedAt === knownStamp;
