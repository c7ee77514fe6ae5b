import type { FileStore } from "#/platform/fileStore";
import { createPutDownFile, type FileLocks } from "../../putDownFile";
import type { EntryForm, PageFields } from "../types";
import { hasUnsavedWork, type Sheet } from "./sheet";

/** A text that was put down before it was saved. */
export interface PutDownSheet {
  id: string;
  spareId: string;
  isStored: boolean;
  form: EntryForm;
  fields: PageFields;
  savedStamp?: string;
  tried: string[];
}

const putDown = (sheet: Sheet): PutDownSheet => {
  const { id, spareId, isStored, form, fields, savedStamp, tried } = sheet;
  return { id, spareId, isStored, form, fields, savedStamp, tried };
};

function pickUp(text: string): PutDownSheet[] {
  const sheets = JSON.parse(text) as PutDownSheet[];
  return sheets.map((sheet) => ({
    ...sheet,
    fields: { ...sheet.fields, entryDate: new Date(sheet.fields.entryDate) },
  }));
}

/** The file of this window for entries that aren't saved yet. */
export function createUnsavedFile(files: FileStore, locks: FileLocks, sheets: () => Iterable<Sheet>) {
  const file = createPutDownFile(files, locks, ".json", () => [...sheets()].filter(hasUnsavedWork), putDown);
  return {
    ...file,
    collect: (take: (sheets: PutDownSheet[]) => Promise<void>) => file.collect((text) => take(pickUp(text))),
  };
}
