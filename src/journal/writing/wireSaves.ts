import { onWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { dataFiles } from "#/platform/files";
import { holdWhileAlive, ifNoWindowHolds } from "#/platform/windowLocks";
import { entriesList } from "../entries/entriesList";
import { reportUnsaved } from "../entries/unsavedReports";
import { keepLastWords } from "./lastWords";
import { createSaveQueue, type SaveQueue } from "./saveQueue";
import type { Sheet, WritingKind } from "./sheet";

/** The saves of this window for one kind of writing, from its start to its end. */
export function wireSaves<Fields extends object, S extends Sheet<Fields>>(
  kind: WritingKind<Fields, S>,
): SaveQueue<Fields, S> {
  const saves = createSaveQueue(kind, {
    entries: entriesList,
    reportFailure: reportUnsaved,
    // A desktop host keeps the journal under its own lock: no text of it is put down beside.
    unsavedFiles: isPhone()
      ? { files: keepLastWords(dataFiles), locks: { hold: holdWhileAlive, ifFree: ifNoWindowHolds } }
      : undefined,
  });
  document.addEventListener("visibilitychange", () => {
    if (document.visibilityState === "hidden") saves.putDown();
  });
  for (const end of ["beforeunload", "pagehide"]) window.addEventListener(end, saves.putDown);
  onWindowEvent("hardReset", saves.forgetAll);
  return saves;
}
