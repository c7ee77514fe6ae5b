import type { StoredKey } from "#/lib/storedKeys";
import { MOBILE_STORAGE_KEYS } from "../storageKeys";

/** What the phone gives for its version, whatever the pages' own is. */
export const PHONE_BACKUP_APP_VERSION = "0.0.1-mobile";

/** Small values that every backup carries, whichever device writes it. */
export const BACKUP_KEY_LIST: readonly StoredKey[] = [
  "unlockedAchievements",
  "dino_pet_count",
  "vivera2_save",
  "antsim_game_state",
  "antsim_total_food",
  "sudoku_games_won",
  "sudoku_extreme_unlocked",
  "sudoku_saved_game",
  "snake_highscore",
  "quillaby_use_pixel_avatar",
  "quillaby_avatar_config",
  "quillaby_app_mode",
  "quillaby_clock_style",
  "quillaby_fontSize",
  "feed_view_mode",
  "language",
  "quillaby_tour_completed",
  "quillaby_safe_tour_completed",
  "quillaby_notifications_v1",
  "quillaby_dino_superfan_notification_sent",
  "quillaby_dino_master_brix_notification_sent",
  "quillaby_beta_tester",
  "allow_prerelease_updates",
  "has_sent_feedback",
  "has_played_antsim",
  "has_played_sudoku",
  "boredom_modal_disabled",
];

/** The phone's own stores. The lock never travels. */
export const PHONE_STORE_BACKUP_KEYS: readonly StoredKey[] = [
  MOBILE_STORAGE_KEYS.settings,
  MOBILE_STORAGE_KEYS.kv,
  "qb_level",
  MOBILE_STORAGE_KEYS.avatar,
  MOBILE_STORAGE_KEYS.avatarUnlocks,
  "quillaby_user_account_store",
];
