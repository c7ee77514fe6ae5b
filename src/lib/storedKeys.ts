/**
 * Every key of local storage, as `lib/events.ts` names every event. `lib/storage.ts` takes no other.
 * The names never change: stored journals and backups hold them.
 */
export type StoredKey = FlagKey | ValueKey;

/** Holds the text "true" once something is so. */
export type FlagKey =
  // What somebody has done: the tasks of the beta programme look at it
  | "autolock_tested"
  | "backup_created"
  | "changed_avatar"
  | "changed_language"
  | "changed_theme"
  | "customized_app"
  | "exported_data"
  | "password_changed"
  | "pattern_lock_used"
  | "safe_note_created"
  | "used_calendar"
  | "used_filter"
  | "used_search"
  | "visited_achievements"
  | "visited_feed"
  | "visited_safe"
  | "visited_settings"
  | "visited_stats"
  // What was played and reached: the achievement rules look at it
  | "has_played_2048"
  | "has_played_antsim"
  | "has_played_snake"
  | "has_played_stackattack"
  | "has_played_sudoku"
  | "has_played_tictactoe"
  | "has_sent_feedback"
  | "reached_2048_128"
  | "reached_2048_2048"
  | "reached_2048_512"
  | "snake_1000_achieved"
  | "snake_100_achieved"
  | "stackattack_level_10_achieved"
  | "stackattack_level_20_achieved"
  | "stackattack_level_5_achieved"
  | "sudoku_extreme_unlocked"
  | "tictactoe_win_10_achieved"
  | "tictactoe_win_1_achieved"
  // Asked, shown or chosen once
  | "allow_prerelease_updates"
  | "beta_tester_first_time"
  | "beta_tester_opted_out"
  | "beta_tester_thankyou_shown"
  | "boredom_modal_disabled"
  /** Sync is on. Of all its records only this one comes back after local storage was emptied. */
  | "qb_icloud_on"
  | "quillaby_beta_tester"
  | "quillaby_colorful_calendar_light"
  | "quillaby_daily_reminder_asked"
  | "quillaby_evening_notify_asked"
  | "quillaby_riddle_aborted_toast_seen"
  | "quillaby_riddle_completed_toast_seen"
  | "quillaby_riddle_notification_added"
  | "quillaby_safe_tour_completed"
  /** Left by an older version that was cut short while it changed the Safe's protection. */
  | "qb_safe_key_change"
  | "quillaby_seen_first_reflection_prompt"
  | "quillaby_settings_compact_view"
  | "quillaby_sidebar_collapsed"
  | "quillaby_theme_schedule_enabled"
  | "quillaby_tour_completed"
  | "quillaby_use_pixel_avatar"
  /** A notice that goes out once, by its name. */
  | `quillaby_${string}_notification_sent`
  /** Once everything that the account has unlocked was claimed, by the beginning of its token. */
  | `quillaby_retro_rewards_checked_${string}`;

/** Holds a text, a number or JSON. */
export type ValueKey =
  // The phone's and browser's own stores
  | "qb_2fa"
  | "qb_avatar_config"
  | "qb_avatar_unlocks"
  | "qb_entries"
  /** "unread" while somebody has to be told of a damaged file of entries, then "read". */
  | "qb_entries_damage"
  | "qb_gdrive"
  | "qb_icloud"
  | "qb_kv"
  | "qb_leaderboard"
  | "qb_level"
  | "qb_lock_saved_at"
  | "qb_lockout"
  | "qb_notification_settings"
  | "qb_ota_bundle_version"
  | "qb_password_hash"
  | "qb_pattern_hash"
  /** When the last daily notice came in a browser, by its number. */
  | `qb_reminded_${number}`
  | "qb_safe_backup_codes"
  | "qb_safe_saved_at"
  | "qb_safe_settings"
  | "qb_safe_totp"
  | "qb_settings"
  | "qb_settings_saved_at"
  | "qb_spotify"
  /** A text that wasn't saved when its page ended, by the name of its file. */
  | `qb_unsaved_${string}`
  /** When the copy of these values was written. */
  | "qb_values_saved_at"
  | "quillaby_device_hash"
  | "quillaby_user_account_store"
  // Sync
  | "qb_icloud_media_missing"
  /** Names of photos that were being sent: half a file may lie in the container. */
  | "qb_icloud_media_sending"
  /** Names that find no room among the missing ones yet. */
  | "qb_icloud_media_waiting"
  | "qb_icloud_sync"
  | "qb_icloud_sync_reset_ack"
  | "qb_icloud_sync_state"
  /** Which cycle has a say. */
  | "qb_icloud_sync_turn"
  | "qb_profile_changed_at"
  | "qb_sync_device_id"
  // Account, seasons, notices, news
  | "declined_seasons"
  | "qb_kestrune_link"
  | "qb_kestrune_today_cache"
  /** Accounts whose link to the fasting app was removed here while the service couldn't hear of it. */
  | "qb_kestrune_unlink_due"
  | "qb_season_identity"
  | "qb_season_identity_source"
  | "quillaby_dev_version_server_config"
  | "quillaby_feature_flags"
  | "quillaby_notification_welcome_version"
  | "quillaby_notifications_v1"
  | "quillaby_pending_quillets"
  /** Claims of season rewards that no answer came to. */
  | "quillaby_season_claims"
  | "quillaby_season_podiums"
  | "quillaby_server_notifications_seen"
  | "quillaby_user_password_for_decrypt"
  | "quillaby_user_session"
  | "shown_season_optin"
  | "wishlist_avatar_codes"
  /** Rewards of the wish list that were asked for and aren't all kept here yet. */
  | "wishlist_claims"
  | "wishlist_reward_notified"
  // Games
  | "antsim_game_state"
  | "antsim_total_food"
  | "game2048_best_score"
  | "quillaby_gotchi_state"
  | "snake_highscore"
  | "stackattack_best_score"
  | "stackattack_saved_state"
  | "sudoku_games_won"
  | "sudoku_saved_game"
  | "tictactoe_computer_score"
  | "tictactoe_player_score"
  | "vivera2_save"
  // Achievements, riddles, beta programme
  | "avatar_click_count"
  | "beta_tester_state"
  | "deleted_entries_count"
  | "dino_pet_count"
  | "quillaby_riddle_eligible_since"
  | "quillaby_riddle_last_login_at"
  | "quillaby_riddle_state_v1"
  | "travel_xp_due"
  | "unlockedAchievements"
  // The Safe
  /** The Safe's password, closed under each of its backup codes. */
  | "qb_safe_code_passwords"
  /** As `qb_entries_damage`, for the Safe's notes. */
  | "qb_safe_damage"
  | "safe_note_lockouts"
  /** Which side of a chat is one's own, by the chat. */
  | `qb_wa_swap_${string}`
  // How the journal looks on this device
  | "feed_view_mode"
  | "language"
  | "qb_debug_overlay"
  | "qb_theme_longpress_used"
  | "quillaby_app_mode"
  | "quillaby_avatar_config"
  | "quillaby_clock_style"
  | "quillaby_dark_mode_end"
  | "quillaby_dark_mode_start"
  | "quillaby_fontSize"
  | "quillaby_reflection_dismiss_count"
  | "quillaby_theme";
