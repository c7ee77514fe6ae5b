import { useEffect, useMemo, useState } from "react";
import { useEntries } from "../entries/context";
import type { JournalEntry } from "../entry";

const BUTTONS = "[data-delete-entry]";

/** The mode in which tiles offer to be deleted. Escape, or a click on anything but a delete button, ends it. */
export function useDeleteMode() {
  const { deleteEntry } = useEntries();
  const [isDeleting, setIsDeleting] = useState(false);

  useEffect(() => {
    if (!isDeleting) return;
    const end = () => setIsDeleting(false);
    const endByKey = (event: KeyboardEvent) => {
      if (event.key !== "Escape") return;
      event.preventDefault();
      end();
    };
    document.addEventListener("click", end);
    document.addEventListener("keydown", endByKey);
    return () => {
      document.removeEventListener("click", end);
      document.removeEventListener("keydown", endByKey);
    };
  }, [isDeleting]);

  return useMemo(
    () => ({
      isDeleting,
      startDeleting: () => setIsDeleting(true),
      /** Into the trash, without a question. */
      deleteEntry: (entry: JournalEntry, button: HTMLElement) => {
        const at = [...document.querySelectorAll(BUTTONS)].indexOf(button);
        deleteEntry(entry.id).then(
          // The focus was on a button that is gone: whoever deletes by keyboard goes on with the next.
          () => requestAnimationFrame(() => document.querySelectorAll<HTMLElement>(BUTTONS)[at]?.focus()),
          // The store has logged it, and the entry stays.
          () => undefined,
        );
      },
    }),
    [isDeleting, deleteEntry],
  );
}
