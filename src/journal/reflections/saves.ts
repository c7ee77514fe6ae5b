import { onWindowEvent } from "#/lib/events";
import { entriesList } from "../entries/entriesList";
import { reportUnsaved } from "../entries/unsavedReports";
import { createReflectionSaves } from "./reflectionSaves";

/** The reflections of this window that are being written, from its start to its end. */
export const reflectionSaves = createReflectionSaves({ entries: entriesList, reportFailure: reportUnsaved });

onWindowEvent("hardReset", reflectionSaves.forgetAll);
