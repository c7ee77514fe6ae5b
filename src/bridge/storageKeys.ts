/** Local-storage keys of the phone's core stores. */
export const MOBILE_STORAGE_KEYS = {
  /** Entries from before the entries file existed; read once, then removed. */
  entries: "qb_entries",
  settings: "qb_settings",
  password: "qb_password_hash",
  pattern: "qb_pattern_hash",
  secondFactor: "qb_2fa",
  avatar: "qb_avatar_config",
  avatarUnlocks: "qb_avatar_unlocks",
  lockout: "qb_lockout",
  kv: "qb_kv",
} as const;

export const SETTINGS_SAVED_AT_KEY = "qb_settings_saved_at";

/** Beside the entries file: texts that weren't saved yet, for the case that the app dies. */
export const UNSAVED_FOLDER = "store/unsaved";
/** Before the name of such a file: the text that it would hold if the page had lived a moment longer. */
export const UNSAVED_KEY = "qb_unsaved_";
