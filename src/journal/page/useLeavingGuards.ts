import { useEffect } from "react";
import { api } from "#/bridge/api";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import type { JournalPageStore } from "./state/journalPage";

/** Where a click leads inside the journal; nothing for every other click. */
function pathOfClick({ target }: MouseEvent): string | undefined {
  if (!(target instanceof Element)) return undefined;
  const path =
    target.closest("a[href]")?.getAttribute("href") ??
    target.closest("[data-nav-path]")?.getAttribute("data-nav-path");
  return path && /^[#/]/.test(path) ? path.replace(/^#/, "") : undefined;
}

/** A click that opens another window leaves this page as it is. */
const staysHere = (event: MouseEvent) => event.ctrlKey || event.metaKey || event.shiftKey;

/** Holds back steps away from unsaved text, and saves where nobody can be asked. */
export function useLeavingGuards(page: JournalPageStore): void {
  useEffect(() => {
    const holdBack = (event: MouseEvent) => {
      const path = pathOfClick(event);
      const { hasUnsavedChanges, isLocked } = page.getState();
      if (!path || staysHere(event) || isLocked || !hasUnsavedChanges()) return;
      event.preventDefault();
      event.stopPropagation();
      page.holdBack({ pendingNavigationPath: path });
      sendWindowEvent("close-mobile-more");
    };
    document.addEventListener("click", holdBack, true);
    return () => document.removeEventListener("click", holdBack, true);
  }, [page]);

  useWindowEvent("requestNavigation", ({ type, entry, date }) => {
    if (type !== "calendar") return;
    const { hasUnsavedChanges, isLocked, title } = page.getState();
    const proceed = isLocked || !title.trim() || !hasUnsavedChanges();
    if (!proceed) {
      page.holdBack({ pendingCalendarTarget: { entry, date } });
    }
    sendWindowEvent("navigationResponse", { proceed });
  });

  useWindowEvent("beforeAutoLogout", ({ resolve }) => {
    page
      .keepAll()
      .catch((error: unknown) => console.error("Failed to save before auto-logout:", error))
      .finally(resolve);
  });

  useEffect(
    () =>
      api().events.onTriggerSave(() => {
        const { entryId, title, save } = page.getState();
        if (entryId !== undefined && title.trim()) void save(false);
      }),
    [page],
  );
}
