import { readStoredText, writeStoredText } from "./storage";
import type { StoredKey } from "./storedKeys";
import { createStore } from "./store";

/**
 * A record in memory, and whole under one key of local storage. All windows share it: what another has stored
 * is taken over before a change. Where the device takes no more, memory goes on alone.
 * `read` makes a sound record, with every field, of whatever is stored.
 */
export function createKeptRecord<T extends object>(
  key: StoredKey,
  read: (stored: unknown) => T,
  complaint: string,
) {
  const parse = (text: string | null): T => {
    try {
      return read(text === null ? undefined : JSON.parse(text));
    } catch (error) {
      console.error(complaint, error);
      return read(undefined);
    }
  };
  /** The stored text that memory goes back to. */
  let known = readStoredText(key);
  const store = createStore<T>(parse(known));

  function takeOver(): void {
    const text = readStoredText(key);
    if (text === known) return;
    known = text;
    store.set(parse(text));
  }

  return {
    get: store.get,
    set: store.set,
    subscribe: store.subscribe,

    /** Nothing changes where `edit` answers nothing. */
    change(edit: (current: T) => Partial<T> | undefined): void {
      takeOver();
      const patch = edit(store.get());
      if (!patch) return;
      store.set(patch);
      const text = JSON.stringify(store.get());
      try {
        writeStoredText(key, text);
        known = text;
      } catch {
        // Already logged.
      }
    },

    /** Shows what other windows change. Answers how to stop. */
    follow(): () => void {
      window.addEventListener("storage", takeOver);
      return () => window.removeEventListener("storage", takeOver);
    },
  };
}
