/** What ants are on their levels; an entry holds until the next one. */
export const ANT_LEVELS = [
  { from: 1, name: "worker", strength: 1, speed: 1, color: "#e2e8f0" },
  { from: 2, name: "swift", strength: 1.2, speed: 1.15, color: "#94a3b8" },
  { from: 3, name: "fighter", strength: 1.5, speed: 1.2, color: "#64748b" },
  { from: 5, name: "warrior", strength: 2, speed: 1.3, color: "#3b82f6" },
  { from: 7, name: "veteran", strength: 2.5, speed: 1.4, color: "#8b5cf6" },
  { from: 10, name: "elite", strength: 3.5, speed: 1.5, color: "#f59e0b" },
  { from: 15, name: "champion", strength: 5, speed: 1.6, color: "#ef4444" },
  { from: 20, name: "legendary", strength: 7, speed: 1.8, color: "#ec4899" },
] as const;
export type AntLevel = (typeof ANT_LEVELS)[number];

export const antLevelInfo = (level: number): AntLevel =>
  ANT_LEVELS.findLast(({ from }) => from <= level) ?? ANT_LEVELS[0];

/** The experience that it takes to rise to a level from the one below. */
export const antXpForLevel = (level: number): number => Math.floor(10 * 1.5 ** (level - 1));

/** Speed in cells a step, radius in pixels, reach in cells. */
export const ENEMY_TYPES = {
  small: { speed: 0.3, radius: 4, killRange: 1.5, hp: 3, xp: 5, damage: 1 },
  medium: { speed: 0.2, radius: 6, killRange: 2, hp: 8, xp: 15, damage: 2 },
  large: { speed: 0.1, radius: 8, killRange: 3, hp: 20, xp: 40, damage: 3 },
};
export type EnemySize = keyof typeof ENEMY_TYPES;
