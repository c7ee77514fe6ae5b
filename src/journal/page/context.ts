import { createRequiredContext } from "#/lib/createRequiredContext";
import type { JournalPageValue } from "./types";

/** The open journal page: what stands on it, and what can be done with it. */
export const [JournalPageContext, useJournalPage] = createRequiredContext<JournalPageValue>(
  "useJournalPage must be used within the journal page",
);
