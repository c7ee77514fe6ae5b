import type { JournalEntry } from "../../entry";
import type { EntryForm, PageFields } from "../types";
import { fieldsOfEntry, formOfEntry, isBlankEntry, isSameEntry } from "./fields";

/**
 * One entry while somebody writes on it. The page fills and shows it; it outlives the page until everything
 * on it is stored. Whatever belongs to an entry holds on to its sheet, so nothing reaches another entry.
 */
export interface Sheet {
  /** Given before the first try to store it; every later try keeps it. */
  id: string;
  /** Its next id, should its entry be gone or changed by somebody else. */
  spareId: string;
  /** The journal holds the entry. */
  isStored: boolean;
  form: EntryForm;
  /** As it stands. Replaced whole by every change, never changed in place. */
  fields: PageFields;
  /** As it was filled in or last stored. */
  saved: PageFields;
  /** The stamp of the stored record that `saved` stands for. */
  savedStamp?: string;
  /** Texts that saves have tried to store since: one that failed may still have come through. */
  tried: string[];
  /** Pictures and recordings that are still being stored: saves wait for them. */
  making: Set<Promise<unknown>>;
  isRecording: boolean;
  /** The day was chosen; else a new entry takes the time of its first word. */
  hasChosenDate: boolean;
  isOpen: boolean;
  /** Thrown away on purpose, or about to be. */
  isDropped: boolean;
  hasFailed: boolean;
  isSaving: boolean;
  savedAt: Date | null;
}

type NewSheet = Pick<Sheet, "form" | "fields"> & Partial<Sheet>;

export const createSheet = (given: NewSheet): Sheet => ({
  id: crypto.randomUUID(),
  spareId: crypto.randomUUID(),
  isStored: false,
  saved: given.fields,
  tried: [],
  making: new Set(),
  isRecording: false,
  hasChosenDate: false,
  isOpen: true,
  isDropped: false,
  hasFailed: false,
  isSaving: false,
  savedAt: null,
  ...given,
});

export const sheetOfEntry = (entry: JournalEntry, quillabyCount: number): Sheet =>
  createSheet({
    id: entry.id,
    isStored: true,
    form: formOfEntry(entry),
    fields: fieldsOfEntry(entry, quillabyCount),
    savedStamp: entry.updatedAt,
  });

/** The one test of "changed": it decides what is saved and what a reload leaves alone. */
export const isChanged = (sheet: Sheet): boolean =>
  sheet.making.size > 0 || sheet.isRecording || !isSameEntry(sheet.fields, sheet.saved);

/** Something would be lost with the sheet. A new one needs more than a mood or a tag to become an entry. */
export const hasUnsavedWork = (sheet: Sheet): boolean =>
  !sheet.isDropped &&
  isChanged(sheet) &&
  (sheet.isStored || sheet.making.size > 0 || !isBlankEntry(sheet.fields));
