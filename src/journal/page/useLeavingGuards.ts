import { useEffect } from "react";
import { api } from "#/bridge/api";
import { useHeldBackLinks } from "#/frame/useHeldBackLinks";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import type { JournalPageStore } from "./state/journalPage";

/** Holds back steps away from unsaved text, and saves where nobody can be asked. */
export function useLeavingGuards(page: JournalPageStore): void {
  useHeldBackLinks(
    () => !page.getState().isLocked && page.getState().hasUnsavedChanges(),
    (path) => page.holdBack({ pendingNavigationPath: path }),
  );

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
