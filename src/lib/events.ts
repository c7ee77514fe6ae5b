import { useEffect } from "react";
import type { JournalEntry } from "#/journal/entry";
import type { SettingsRecord, UnlockedAchievement } from "#/settings/record";
import { useLatest } from "./useLatest";

/** Every window event of the journal with its detail; `undefined` where there is none. */
export interface WindowEvents {
  // Opening and closing the journal
  "database-unlocked": undefined;
  /** A page that holds writing saves, then calls `resolve`; the lock waits two seconds at most. */
  beforeAutoLogout: { resolve: () => void };
  logout: undefined;
  hardReset: undefined;
  "splash:completed": undefined;
  /** A locked Safe has no password any more: it starts anew, behind the journal's lock. */
  safeUnprotected: undefined;
  "autoLogout:tick": { running: boolean; remainingMs: number; endAt: number | null; paused?: boolean };

  // Settings and frame
  "settings:updated": SettingsRecord;
  appModeChanged: { mode: string };
  "open-theme-schedule": undefined;
  "close-mobile-more": undefined;
  "popupScheduler:timers": {
    tourWelcome: number;
    reflectionPrompt: number;
    weeklyReflection: number;
    monthlyReflection: number;
  };
  "tour:started": undefined;
  "tour:finished": undefined;

  // Journal
  "quillaby:entry-changed": undefined;
  "quillaby:entries-synced": undefined;
  entryLockStateChange: { entryId: string; isLocked: boolean };
  requestNavigation: { type: "calendar"; entry?: JournalEntry; date: Date };
  /** Sent while "requestNavigation" is being heard. */
  navigationResponse: { proceed: boolean };
  "navigate:reflection": { type: "monthly" | "weekly"; period: string; weekStart?: string };
  "openReflection:weekly": undefined;
  "openReflection:monthly": undefined;
  "recording:stateChange": { isRecording: boolean };
  "audioPlayback:stateChange": { isPlaying: boolean };

  // Levels, achievements, avatar
  "achievement:unlock": { achievementId: string };
  "quillaby:achievements-pull": UnlockedAchievement[];
  "level-xp-external-update": undefined;
  "quillets:earned": {
    amount: number;
    newBalance?: number;
    source: "achievement" | "retroactive";
    achievementId?: string;
  };
  "avatar:updated": undefined;
  "avatarBuilder:setTab": string;
  openAvatarAccessories: undefined;
  open_avatar_tab: undefined;

  // Account, sync, seasons
  userAccountChanged: undefined;
  "quillaby-user-login": undefined;
  "quillaby-user-logout": undefined;
  "quillaby:icloud-sync-status": {
    enabled: boolean;
    syncing: boolean;
    lastSyncAt?: string;
    error?: string;
  };
  "quillaby:season-identity-updated": undefined;
  "quillaby:season-podiums": undefined;
  "season-xp-update": { currentXp: number; currentTier: number };
  "season-tier-up": { newTier: number; previousTier: number };
  "quillets-balance-update": undefined;
  /** The account's quests have counted something that was done here. */
  "quests:counted": undefined;
  "shop:itemPurchased": { itemId: string; itemType: string };

  // Updates and release information
  "quillaby:ota-update-ready": { version: string };
  "updateDownload:stateChange": { isDownloading: boolean };
  "prerelease-setting-changed": undefined;
  openChangelog: undefined;
  openKnownIssues: { cveId?: string } | undefined;
  "open-feedback": undefined;
  "open-wishlist": undefined;

  // Games
  "open-boredom-modal": undefined;
  "boredom-modal-disabled": undefined;
  "open:vivera2": undefined;
  /** A game has heard a key or a swipe: somebody is there. */
  "game:played": undefined;
}

export type WindowEventName = keyof WindowEvents;

type DetailArgument<Detail> = undefined extends Detail ? [detail?: Detail] : [detail: Detail];

export function sendWindowEvent<Name extends WindowEventName>(
  name: Name,
  ...[detail]: DetailArgument<WindowEvents[Name]>
): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** For names that exist only at run time: an achievement's "<id>:unlocked", an event named by a host or a server. */
export function sendNamedEvent(name: string, detail?: unknown): void {
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

export function onWindowEvent<Name extends WindowEventName>(
  name: Name,
  handler: (detail: WindowEvents[Name]) => void,
): () => void {
  return onNamedEvent(name, (detail) => handler(detail as WindowEvents[Name]));
}

/** How many listen to an event, and what still waits for the first of them. */
const heard = new Map<string, number>();
const waiting = new Map<string, { detail: unknown; until: number }>();

/** A wish that leads to a page which isn't there within this time is forgotten. */
const WISH_MS = 15_000;

/** For a wish that travels with a navigation: goes out at once, or as soon as the page that hears it stands. */
export function sendOnceHeard(name: string, detail?: unknown): void {
  if (heard.get(name)) sendNamedEvent(name, detail);
  else waiting.set(name, { detail, until: Date.now() + WISH_MS });
}

export const isHeard = (name: WindowEventName): boolean => (heard.get(name) ?? 0) > 0;

export function onNamedEvent(name: string, handler: (detail: unknown) => void): () => void {
  const listener = (event: Event) => handler((event as CustomEvent<unknown>).detail ?? undefined);
  window.addEventListener(name, listener);
  heard.set(name, (heard.get(name) ?? 0) + 1);
  // The page that listens may be drawn twice before it stays: the wish goes out to the one that does.
  if (waiting.has(name)) setTimeout(() => deliver(name));
  return () => {
    window.removeEventListener(name, listener);
    heard.set(name, (heard.get(name) ?? 1) - 1);
  };
}

function deliver(name: string): void {
  const wish = waiting.get(name);
  if (!wish || !heard.get(name)) return;
  waiting.delete(name);
  if (Date.now() < wish.until) sendNamedEvent(name, wish.detail);
}

export function useWindowEvent<Name extends WindowEventName>(
  name: Name,
  handler: (detail: WindowEvents[Name]) => void,
): void {
  const latest = useLatest(handler);
  useEffect(() => onWindowEvent(name, (detail) => latest.current(detail)), [name, latest]);
}
