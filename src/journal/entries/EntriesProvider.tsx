import { type ReactNode, useEffect, useMemo, useSyncExternalStore } from "react";
import { useWindowEvent } from "#/lib/events";
import { EntriesContext, type EntriesValue } from "./context";
import { entriesList } from "./entriesList";
import { UnsavedNotice } from "./UnsavedNotice";

const { loadEntries, createEntry, updateEntry, deleteEntry, searchEntries } = entriesList;
const OPERATIONS = { loadEntries, createEntry, updateEntry, deleteEntry, searchEntries };

/** What is on screen stays when it fails. */
const lookAgain = () =>
  void entriesList
    .reload()
    .catch((error: unknown) => console.error("Failed to look for newer entries:", error));

/** Gives the views the journal's list, from one unlock to the next lock. */
export function EntriesProvider({ children }: { children: ReactNode }) {
  const state = useSyncExternalStore(entriesList.subscribe, entriesList.getState);

  useEffect(() => entriesList.open(), []);
  // Saves that failed, or that a closed window left behind, are made up for now that the journal is open.
  useEffect(() => {
    Promise.all([import("../page/wiredSaves"), import("../reflections/wiredSaves")])
      .then(([{ entrySaves }, { reflectionSaves }]) =>
        Promise.all([entrySaves.resume(), reflectionSaves.resume()]),
      )
      .catch((error: unknown) => console.error("Unsaved entries couldn't be picked up:", error));
  }, []);
  useWindowEvent("quillaby:entries-synced", lookAgain);
  // Another window may have written meanwhile: every page goes on from the newest entries.
  useEffect(() => {
    window.addEventListener("focus", lookAgain);
    return () => window.removeEventListener("focus", lookAgain);
  }, []);

  const value = useMemo<EntriesValue>(() => ({ ...state, ...OPERATIONS }), [state]);
  return (
    <EntriesContext value={value}>
      {children}
      <UnsavedNotice />
    </EntriesContext>
  );
}
