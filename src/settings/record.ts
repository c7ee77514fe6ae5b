import type { PlaceRecord } from "#/content/place";
import type { LanguageCode } from "#/lib/text";

export type TimeOfDay = "any" | "evening";

export interface UnlockedAchievement {
  achievementId: string;
  unlockedAt: string;
  seen?: boolean;
}

/**
 * The user's preferences, one flat record. Any field may be absent; its reader knows the default.
 * Change it only through `updateSettings`. Fields that aren't named here survive every change.
 */
export interface SettingsRecord {
  language?: LanguageCode | (string & {});
  /** Pixels; the type scale grows with it. */
  fontSize?: number;
  splashScreenEnabled?: boolean;
  psstMode?: boolean | "true";
  userName?: string;
  avatarUrl?: string;

  /** Gratitude fields of a new entry, 3 to 9. */
  quillabyCount?: number;
  quillabyOptional1Enabled?: boolean;
  quillabyOptional1Text?: string;
  quillabyOptional1TimeOfDay?: TimeOfDay;
  quillabyOptional2Enabled?: boolean;
  quillabyOptional2Text?: string;
  quillabyOptional2TimeOfDay?: TimeOfDay;
  quillabyMode?: boolean;
  defaultJournalMode?: "quillaby" | "normal";
  enableCustomQuotes?: boolean;
  quotes?: string[];
  showReflectionQuestion?: boolean;
  alwaysShowToolbar?: boolean;
  autosaveEnabled?: boolean;
  autosaveMinutes?: number;
  autoTitleMode?: "none" | "first_sentence" | "date_type" | "custom";
  autoTitleCustom?: string;
  autoTitlePromptShown?: boolean;
  confirmDeleteAttachment?: boolean;

  logoutOnMinimize?: boolean;
  logoutOnBlur?: boolean;
  autoLogoutEnabled?: boolean;
  /** 0 is off. */
  autoLogoutMinutes?: number;
  loginLockoutEnabled?: boolean;
  psstOnBlur?: boolean;
  snakeOnBlur?: boolean;
  ticTacToeOnBlur?: boolean;
  game2048OnBlur?: boolean;
  sudokuOnBlur?: boolean;

  spotifyEnabled?: boolean;
  spotifyDemoMode?: boolean;
  youtubeMusicEnabled?: boolean;
  soundcloudEnabled?: boolean;

  /** On unless exactly false. */
  locationFeatureEnabled?: boolean;
  homeLocation?: PlaceRecord | null;
  homeLocationPromptDismissed?: boolean;

  lastSeenVersion?: string;
  /** "<type>-<period>-<YYYY-MM-DD>" of each dismissed reflection prompt. */
  dismissedReflections?: string[];
  unlockedAchievements?: UnlockedAchievement[];
}
