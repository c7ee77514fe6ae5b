import { signOut } from "#/account/session";
import { api } from "#/bridge/api";
import type { OkResult } from "#/bridge/contract/results";
import { sendWindowEvent } from "#/lib/events";
import { removeStored } from "#/lib/storage";
import type { StoredKey } from "#/lib/storedKeys";
import { endSync } from "#/sync/endSync";
import { updateSettings } from "../updateSettings";

/** What this device remembers of its user. A phone has emptied its storage by then; a desktop host may not. */
const PROGRESS_KEYS: readonly StoredKey[] = [
  "quillaby_seen_first_reflection_prompt",
  "quillaby_reflection_dismiss_count",
  "unlockedAchievements",
  "avatar_click_count",
  "has_sent_feedback",
  "has_played_snake",
  "snake_100_achieved",
  "snake_highscore",
  "has_played_tictactoe",
  "tictactoe_player_score",
  "tictactoe_computer_score",
  "tictactoe_win_1_achieved",
  "tictactoe_win_10_achieved",
  "dino_pet_count",
  "quillaby_tour_completed",
  "quillaby_safe_tour_completed",
  "beta_tester_state",
  "beta_tester_first_time",
  "visited_feed",
  "visited_stats",
  "visited_safe",
  "visited_achievements",
  "visited_settings",
  "used_search",
  "used_filter",
  "used_calendar",
  "changed_language",
  "changed_theme",
  "changed_avatar",
  "customized_app",
  "password_changed",
  "autolock_tested",
  "pattern_lock_used",
  "safe_note_created",
  "backup_created",
  "exported_data",
  "deleted_entries_count",
  "quillaby_gotchi_state",
  "quillaby_riddle_state_v1",
  "quillaby_riddle_last_login_at",
  "quillaby_riddle_eligible_since",
  "quillaby_riddle_completed_toast_seen",
  "quillaby_riddle_aborted_toast_seen",
  "quillaby_riddle_notification_added",
  "quillaby_beta_legend_notification_sent",
  "quillaby_dino_superfan_notification_sent",
  "quillaby_dino_master_brix_notification_sent",
  "quillaby_christmas_spirit_notification_sent",
  "quillaby_new_years_eve_notification_sent",
  "quillaby_you_are_special_notification_sent",
  "quillaby_reached_2048_notification_sent",
  "quillaby_snake_1000_notification_sent",
  "quillaby_sudoku_legend_notification_sent",
  "quillaby_notifications_v1",
];

async function forgetName(): Promise<void> {
  try {
    await updateSettings({ userName: undefined });
  } catch (error) {
    console.error("Failed to clear userName:", error);
  }
}

/** Empties the journal and this device's memory of it; the next start is a first one. */
export async function deleteAllData(onDeleted: () => void): Promise<OkResult> {
  await endSync();
  const answer = await api().app.deleteAllData();
  if (!answer?.ok) return answer;
  onDeleted();
  signOut();
  PROGRESS_KEYS.forEach(removeStored);
  await forgetName();
  sendWindowEvent("hardReset");
  return answer;
}
