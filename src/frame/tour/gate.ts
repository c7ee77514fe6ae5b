import { isPhone } from "#/lib/isPhone";
import { readFlag } from "#/lib/storage";

/** Stays unset on phones: it travels in backups, and would take the tour from a desktop. */
export const TOUR_COMPLETED_KEY = "quillaby_tour_completed";

/** Nothing is unlocked before the tour is done; where there is no tour, everything may be. */
export const isAchievementGateOpen = (): boolean => isPhone() || readFlag(TOUR_COMPLETED_KEY);
