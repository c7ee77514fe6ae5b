import { onWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { dataFiles } from "#/platform/files";
import { holdWhileAlive, ifNoWindowHolds } from "#/platform/windowLocks";
import { entriesList } from "../entries/entriesList";
import { reportUnsaved } from "../entries/unsavedReports";
import { createPutDownFile } from "../putDownFile";
import { createReflectionSaves, putDown } from "./reflectionSaves";

const WINDOW_LOCKS = { hold: holdWhileAlive, ifFree: ifNoWindowHolds };

/** The reflections of this window that are being written, from its start to its end. */
export const reflectionSaves = createReflectionSaves({
  entries: entriesList,
  reportFailure: reportUnsaved,
  // A desktop host keeps the journal under its own lock: no text of it is put down beside.
  openUnsavedFile: isPhone()
    ? (unsaved) => createPutDownFile(dataFiles, WINDOW_LOCKS, ".reflections", unsaved, putDown)
    : undefined,
});

document.addEventListener("visibilitychange", () => {
  if (document.visibilityState === "hidden") reflectionSaves.putDown();
});

onWindowEvent("hardReset", reflectionSaves.forgetAll);
