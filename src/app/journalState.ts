import { createStore, type Store } from "#/lib/store";
import type { CoverGame } from "#/settings/coverGames";
import type { SettingsRecord } from "#/settings/record";

export type GameId = CoverGame | "stackAttack" | "gotchi" | "antSim" | "vivEra2";

/** What decides what the whole screen shows. In memory only: after a reload the journal is locked. */
export interface JournalState {
  /** The journal is open. */
  isAuthenticated: boolean;
  /** The first question, whether a lock exists, isn't answered yet. */
  isCheckingAuth: boolean;
  /** A password or a pattern is set. */
  hasPassword: boolean;
  /** The lock that was there when all data were deleted: a first password may take its place. */
  lockToReplace?: string;
  /** The Safe's window is there; it may be open beside a locked journal. */
  isSafeOpen: boolean;
  /** The lock screen stands before the Safe. */
  isSafeLocked: boolean;
  /** As last read or announced. */
  settings?: SettingsRecord;
  userName?: string;
  showSplash: boolean;
  showChangelog: boolean;
  showKnownIssues: boolean;
  openGames: readonly GameId[];
  /** The game picker. */
  showBoredomModal: boolean;
}

export type JournalStore = Store<JournalState>;

export const createJournalState = (): JournalStore =>
  createStore<JournalState>({
    isAuthenticated: false,
    isCheckingAuth: true,
    hasPassword: false,
    isSafeOpen: false,
    isSafeLocked: false,
    showSplash: false,
    showChangelog: false,
    showKnownIssues: false,
    openGames: [],
    showBoredomModal: false,
  });
