import type { JournalEntry } from "../../entry";
import { newSheet, type Sheet } from "../../writing/sheet";
import type { EntryForm, PageFields } from "../types";
import { fieldsOfEntry, formOfEntry } from "./fields";

/** An entry of the journal page while somebody writes on it. */
export interface EntrySheet extends Sheet<PageFields> {
  form: EntryForm;
  /** The day was chosen; else a new entry takes the time of its first word. */
  hasChosenDate: boolean;
}

export const createSheet = (
  given: Pick<EntrySheet, "form" | "fields"> & Partial<EntrySheet>,
): EntrySheet => ({ ...newSheet(given.fields), hasChosenDate: false, ...given });

export const sheetOfEntry = (entry: JournalEntry, quillabyCount: number): EntrySheet =>
  createSheet({
    id: entry.id,
    isStored: true,
    form: formOfEntry(entry),
    fields: fieldsOfEntry(entry, quillabyCount),
    savedStamp: entry.updatedAt,
  });
