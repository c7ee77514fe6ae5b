import type { AchievementDefinition } from "./definition";
import { ARCADE_GAMES } from "./records/arcade";
import { COMPANIONS } from "./records/companions";
import { FEATS } from "./records/feats";
import { HABITS } from "./records/habits";
import { LEVELS } from "./records/levels";
import { PUZZLE_GAMES } from "./records/puzzles";
import { SURPRISES } from "./records/surprises";
import { TRAVEL } from "./records/travel";
import { WRITING } from "./records/writing";

/** Every achievement there is. Lists that sort by something else keep this order among equals. */
export const ACHIEVEMENT_DEFINITIONS: readonly AchievementDefinition[] = [
  ...WRITING,
  ...HABITS,
  ...ARCADE_GAMES,
  ...PUZZLE_GAMES,
  ...SURPRISES,
  ...LEVELS,
  ...FEATS,
  ...TRAVEL,
  ...COMPANIONS,
];

const byId = new Map(ACHIEVEMENT_DEFINITIONS.map((definition) => [definition.id, definition]));

export const findAchievement = (id: string): AchievementDefinition | undefined => byId.get(id);

export const sumPoints = (ids: Iterable<string>): number =>
  [...new Set(ids)].reduce((total, id) => total + (findAchievement(id)?.points ?? 0), 0);
