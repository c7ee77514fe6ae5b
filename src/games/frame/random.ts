/** A number from 0 up to, but without, 1. Rules are given theirs, so that a test can decide. */
export type Random = () => number;

export const chance: Random = () => Math.random();

export const pickOne = <T>(list: readonly T[], random: Random): T =>
  list[Math.floor(random() * list.length)]!;

export function shuffle<T>(list: readonly T[], random: Random): T[] {
  const shuffled = [...list];
  for (let i = shuffled.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [shuffled[i], shuffled[j]] = [shuffled[j]!, shuffled[i]!];
  }
  return shuffled;
}
