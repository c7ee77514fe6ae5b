import { isAchievementGateOpen } from "#/frame/tour/gate";
import { readFlag, readStoredText } from "#/lib/storage";
import type { StoredKey } from "#/lib/storedKeys";
import type { Unlock } from "./checkEntries";

const BETA_TESTER_KEY = "quillaby_beta_tester";

export const isBetaTester = (): boolean => readFlag(BETA_TESTER_KEY);

type Earns = (value: string | null) => boolean;

const isSet: Earns = (value) => Boolean(value);
const atLeast =
  (score: number): Earns =>
  (value) =>
    Number.parseInt(value ?? "", 10) >= score;

/** Marks that the games and the feedback form leave in local storage, and what each unlocks. */
const FLAGS: readonly [key: StoredKey, id: string, earns: Earns][] = [
  ["has_played_snake", "first_snake", isSet],
  ["snake_100_achieved", "snake_100", isSet],
  ["snake_1000_achieved", "snake_1000", isSet],
  ["snake_highscore", "snake_1000", atLeast(1000)],
  ["has_sent_feedback", "first_feedback", isSet],
  ["has_played_tictactoe", "first_tictactoe", isSet],
  ["tictactoe_win_1_achieved", "tictactoe_win_1", isSet],
  ["tictactoe_win_10_achieved", "tictactoe_win_10", isSet],
  ["tictactoe_player_score", "tictactoe_win_10", atLeast(10)],
  ["has_played_2048", "first_2048", isSet],
  ["reached_2048_128", "reached_128", isSet],
  ["reached_2048_512", "reached_512", isSet],
  ["reached_2048_2048", "reached_2048", isSet],
  ["has_played_stackattack", "first_stackattack", isSet],
  ["stackattack_level_5_achieved", "stackattack_level_5", isSet],
  ["stackattack_level_10_achieved", "stackattack_level_10", isSet],
  ["stackattack_level_20_achieved", "stackattack_level_20", isSet],
];

/**
 * Looks at the marks once per call. The first call unlocks what was there before, if the gate is open then;
 * every later one what has changed since. A mark that was cleared counts anew.
 */
export function createFlagPoll(unlock: Unlock): () => void {
  let seen: Map<StoredKey, string | null> | undefined;
  return () => {
    const isFirst = !seen;
    const mayUnlock = !isFirst || isAchievementGateOpen();
    seen ??= new Map();
    if (isFirst && mayUnlock && isBetaTester()) unlock("beta_legend");
    for (const [key, id, earns] of FLAGS) {
      const value = readStoredText(key);
      if (!isFirst && value === seen.get(key)) continue;
      seen.set(key, value);
      if (mayUnlock && earns(value)) unlock(id);
    }
  };
}
