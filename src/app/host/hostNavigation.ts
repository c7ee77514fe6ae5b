import { api } from "#/bridge/api";
import type { NotificationAction } from "#/bridge/contract/services";
import { leaveFor } from "#/frame/leaveFor";
import { sendNamedEvent } from "#/lib/events";
import type { JournalStore } from "../journalState";
import { remindOfEvening } from "./eveningReminder";

/**
 * A host's notice may lead to a view. What locks, unlocks or resets the journal, or tells of another account,
 * comes from the journal itself only.
 */
const INTERNAL_EVENTS =
  /^(hardReset|logout|database-unlocked|beforeAutoLogout|userAccountChanged|quillaby.*)$/i;

/** Notifications and the tray menu of the desktop host lead to pages; a locked journal shows them once it is open. */
export function followHost(journal: JournalStore): void {
  const goTo = async (route: string) => {
    if (journal.get().isAuthenticated) await leaveFor(route);
    else location.hash = route;
  };

  window.hostMessages?.on("navigate-to", (_event, route) => void goTo(route));

  const act = async ({ route, event }: NotificationAction) => {
    if (route) await goTo(route);
    if (event && !INTERNAL_EVENTS.test(event)) sendNamedEvent(event);
  };

  const { events } = api();
  events.onNotificationAction?.((action) => void act(action));
  events.onTrayAction?.(({ route }) => {
    if (route) void goTo(route);
  });
  events.onCheckEveningFields?.(() => void remindOfEvening());
}
