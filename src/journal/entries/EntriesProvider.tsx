import { type ReactNode, useCallback, useEffect, useMemo, useState } from "react";
import { api } from "#/bridge/api";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import type { JournalEntry } from "../entry";
import { EntriesContext, type EntriesValue } from "./context";

/** The journal's list in memory. Every change goes through the bridge first. */
export function EntriesProvider({ children }: { children: ReactNode }) {
  const [entries, setEntries] = useState<JournalEntry[]>([]);
  const [loading, setLoading] = useState(true);
  const [error, setError] = useState<string | null>(null);

  const reload = useCallback(async () => setEntries(await api().db.getAllEntries()), []);
  const loadEntries = useCallback(async () => {
    setLoading(true);
    try {
      await reload();
      setError(null);
    } catch (failure) {
      console.error("Failed to load entries", failure);
      setError("Failed to load entries");
    } finally {
      setLoading(false);
    }
  }, [reload]);

  useEffect(() => void loadEntries(), [loadEntries]);
  // A quiet reload: what is on screen stays when it fails.
  useWindowEvent("quillaby:entries-synced", () => void reload().catch(() => undefined));

  const value = useMemo<EntriesValue>(
    () => ({
      entries,
      loading,
      error,
      loadEntries,
      createEntry: async (entry) => {
        const created = await api().db.createEntry(entry);
        await reload();
        sendWindowEvent("quillaby:entry-changed");
        return created;
      },
      updateEntry: async (id, patch) => {
        const updated = await api().db.updateEntry(id, patch);
        await reload();
        sendWindowEvent("quillaby:entry-changed");
        return updated;
      },
      deleteEntry: async (id) => {
        await api().db.deleteEntry(id);
        setEntries((list) => list.filter((entry) => entry.id !== id));
        sendWindowEvent("quillaby:entry-changed");
      },
      searchEntries: async (query) => setEntries(await api().db.searchEntries(query)),
    }),
    [entries, loading, error, loadEntries, reload],
  );
  return <EntriesContext value={value}>{children}</EntriesContext>;
}
