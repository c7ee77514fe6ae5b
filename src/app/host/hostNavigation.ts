import { api } from "#/bridge/api";
import { followNotice } from "#/frame/followNotice";
import { leaveFor } from "#/frame/leaveFor";
import type { JournalStore } from "../journalState";
import { remindOfEvening } from "./eveningReminder";

/** Notifications and the tray menu of the desktop host lead to pages; a locked journal shows them once it is open. */
export function followHost(journal: JournalStore): void {
  const goTo = async (route: string) => {
    if (journal.get().isAuthenticated) await leaveFor(route);
    else location.hash = route;
  };

  window.hostMessages?.on("navigate-to", (_event, route) => void goTo(route));

  const { events } = api();
  events.onNotificationAction((action) => void followNotice(action, goTo));
  events.onTrayAction(({ route }) => {
    if (route) void goTo(route);
  });
  events.onCheckEveningFields(() => void remindOfEvening());
}
