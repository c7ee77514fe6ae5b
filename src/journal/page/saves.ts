import { api } from "#/bridge/api";
import { onWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { dataFiles } from "#/platform/files";
import { holdWhileAlive, ifNoWindowHolds } from "#/platform/windowLocks";
import { entriesList } from "../entries/entriesList";
import { reportUnsaved } from "../entries/unsavedReports";
import { createSaves } from "./state/saves";
import { createUnsavedFile } from "./state/unsavedFile";

/** The saves of this window, from its start to its end. */
export const saves = createSaves({
  entries: entriesList,
  readSettings: () => api().settings.get(),
  reportFailure: reportUnsaved,
  // A desktop host keeps the journal under its own lock: no text of it is put down beside.
  openUnsavedFile: isPhone()
    ? (sheets) => createUnsavedFile(dataFiles, { hold: holdWhileAlive, ifFree: ifNoWindowHolds }, sheets)
    : undefined,
});

document.addEventListener("visibilitychange", () => {
  if (document.visibilityState === "hidden") saves.putDown();
});

onWindowEvent("hardReset", saves.forgetAll);
