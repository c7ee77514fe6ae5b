/**
 * Works out from a date which of eight moon phases is showing, and from the local clock whether it
 * is night.
 */
const DAY = 86_400_000;
const A_NEW_MOON = Date.UTC(2026, 0, 18, 20, 52);
const CYCLE = 29.53058867;

export const isNight = (now: Date): boolean => now.getHours() >= 18 || now.getHours() < 6;

/** 0 is the new moon, 4 the full one, 7 the last sickle. */
export function moonPhase(now: Date): number {
  const days = (now.getTime() - A_NEW_MOON) / DAY;
  // The second remainder lifts negative ages: one day before the new moon gives 28.53, not -1.
  const age = ((days % CYCLE) + CYCLE) % CYCLE;
  const half = CYCLE / 2;
  // Comes before the halves, so the full moon takes days 13.77 to 15.77 from both.
  if (Math.abs(age - half) <= 1) return 4;
  if (age < half) return [1.85, 5.5, 9.2].filter((end) => age >= end).length;
  return 5 + [20.3, 24].filter((end) => age > end).length;
}
