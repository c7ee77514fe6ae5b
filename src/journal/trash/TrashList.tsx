import { ChevronDown, RotateCcw, Trash2 } from "lucide-react";
import { useCallback, useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { readEntries } from "#/bridge/readEntry";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { localeOf, pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { focusPage } from "#/ui/focusPage";
import type { JournalEntry } from "../entry";

const TEXTS = {
  de: {
    trash: "Papierkorb",
    untitled: "Ohne Titel",
    deleted: "Gelöscht am",
    restore: "Wiederherstellen",
  },
  en: { trash: "Trash", untitled: "Untitled", deleted: "Deleted", restore: "Restore" },
  es: {
    trash: "Papelera",
    untitled: "Sin título",
    deleted: "Eliminada el",
    restore: "Restaurar",
  },
  fr: {
    trash: "Corbeille",
    untitled: "Sans titre",
    deleted: "Supprimée le",
    restore: "Restaurer",
  },
  it: {
    trash: "Cestino",
    untitled: "Senza titolo",
    deleted: "Eliminata:",
    restore: "Ripristina",
  },
};

/** What was deleted, wherever that was, and the way back. */
export function TrashList({ isLightTheme, lang }: { isLightTheme: boolean; lang: string }) {
  const texts = pick(lang, TEXTS);
  const { deleted, restore } = useTrash();
  const [isExpanded, setIsExpanded] = useState(false);
  const list = useRef<HTMLUListElement>(null);
  // It unfolds at the page's end, below what is in sight.
  useEffect(() => {
    list.current?.scrollIntoView({ block: "nearest" });
  }, [isExpanded]);
  const restoreRow = async (id: string, row: Element | null) => {
    const neighbour = row?.nextElementSibling ?? row?.previousElementSibling;
    if (!(await restore(id))) return;
    // The focus was on a button that is gone.
    if (neighbour) neighbour.querySelector("button")?.focus();
    else focusPage();
  };
  if (deleted.length === 0) return null;
  return (
    <section className="mt-8">
      <button
        type="button"
        aria-expanded={isExpanded}
        className={classNames(
          "flex min-h-11 items-center gap-2 rounded-control px-2 text-label font-semibold transition duration-150 hover:text-text-primary",
          isLightTheme ? "text-text-tertiary" : "text-text-secondary",
        )}
        onClick={() => setIsExpanded(!isExpanded)}
      >
        <Trash2 aria-hidden="true" className="size-4.5" />
        {`${texts.trash} (${deleted.length})`}
        <ChevronDown
          aria-hidden="true"
          className={classNames("size-4.5 transition duration-200", isExpanded && "rotate-180")}
        />
      </button>
      {isExpanded && (
        <ul ref={list} className="card mt-2 scroll-mt-16 scroll-mb-24 divide-y divide-line px-4">
          {deleted.map((entry) => (
            <li
              key={entry.id}
              className="flex min-h-16 flex-wrap items-center justify-end gap-x-4 gap-y-2 py-2"
            >
              <div className="min-w-0 grow basis-[8em]">
                <p className="truncate text-label font-medium">{readTitle(entry) || texts.untitled}</p>
                <p className="text-small text-text-secondary">
                  {texts.deleted} {new Date(entry.deletedAt ?? NaN).toLocaleDateString(localeOf(lang))}
                </p>
              </div>
              <button
                type="button"
                aria-label={`${texts.restore}: ${readTitle(entry) || texts.untitled}`}
                className="flex min-h-11 shrink-0 items-center gap-2 rounded-control border border-line px-3 text-label font-semibold transition duration-150 hover:bg-accent-muted"
                style={{ color: isLightTheme ? "#111827" : "#e2e8f0" }}
                onClick={({ currentTarget }) => void restoreRow(entry.id, currentTarget.closest("li"))}
              >
                <RotateCcw aria-hidden="true" className="size-4" />
                {texts.restore}
              </button>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

const readTitle = ({ title }: JournalEntry) => (typeof title === "string" ? title.trim() : "");

function useTrash() {
  const [deleted, setDeleted] = useState<JournalEntry[]>([]);

  const load = useCallback(async () => {
    try {
      const all = readEntries(await api().db.getAllEntries(true));
      setDeleted(all.filter((entry) => entry.deletedAt));
    } catch {
      // What is shown stays; the next change of the journal asks again.
    }
  }, []);
  useEffect(() => void load(), [load]);
  useWindowEvent("quillaby:entry-changed", () => void load());
  useWindowEvent("quillaby:entries-synced", () => void load());

  const restore = async (id: string): Promise<boolean> => {
    try {
      await api().db.updateEntry(id, { deletedAt: null });
      // The sync hears of it first, then every list.
      sendWindowEvent("quillaby:entry-changed");
      sendWindowEvent("quillaby:entries-synced");
      await load();
      return true;
    } catch (error) {
      console.error("Failed to restore entry:", error);
      return false;
    }
  };
  return { deleted, restore };
}
