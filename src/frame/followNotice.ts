import type { NotificationAction } from "#/bridge/contract/services";
import { sendOnceHeard } from "#/lib/events";
import { leaveFor } from "./leaveFor";

/**
 * A notice comes from outside and may lead to a view. What locks, unlocks or resets the journal, or tells of
 * another account, comes from the journal itself only.
 */
const INTERNAL_EVENTS =
  /^(hardReset|logout|database-unlocked|beforeAutoLogout|userAccountChanged|quillaby.*)$/i;

/** Two slashes would name another server. */
const OWN_ROUTE = /^\/(?![/\\])/;

/** Does what a notice says: opens its page, and sends its event as soon as somebody there listens. */
export async function followNotice(
  { route, event }: NotificationAction,
  goTo: (route: string) => Promise<void> = leaveFor,
): Promise<void> {
  if (route && OWN_ROUTE.test(route)) await goTo(route);
  if (event && !INTERNAL_EVENTS.test(event)) sendOnceHeard(event);
}
