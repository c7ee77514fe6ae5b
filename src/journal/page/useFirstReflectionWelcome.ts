import { useEffect } from "react";
import { useOptionalTour } from "#/frame/tour/context";
import { readFlag } from "#/lib/storage";
import { useEntries } from "../entries/context";
import type { JournalPageStore } from "./state/journalPage";

/** Local storage: the welcome is over for good. */
export const WELCOME_SEEN_KEY = "quillaby_seen_first_reflection_prompt";
/** Session storage: the welcome was put off until the next start. */
export const WELCOME_DISMISSED_KEY = "quillaby_reflection_dismissed_session";

const WAIT_MS = 500;

/**
 * Before the very first entry, the page offers a look back at the last month; not to somebody who writes already,
 * and not in the middle of the tour.
 */
export function useFirstReflectionWelcome(page: JournalPageStore, entryId: string | undefined): void {
  const { entries, loading, error } = useEntries();
  const isOnTour = useOptionalTour()?.isActive === true;
  const isFirstEntry = entries.length === 0 && !loading && !error && entryId === undefined;
  useEffect(() => {
    if (
      !isFirstEntry ||
      isOnTour ||
      readFlag(WELCOME_SEEN_KEY) ||
      sessionStorage.getItem(WELCOME_DISMISSED_KEY)
    )
      return;
    const timer = setTimeout(() => {
      const { hasUnsavedChanges, show } = page.getState();
      if (!hasUnsavedChanges()) show({ firstReflectionPromptOpen: true });
    }, WAIT_MS);
    return () => clearTimeout(timer);
  }, [isFirstEntry, isOnTour, page]);
}
