/*
 * Decides which achievements a journal has earned, as a table of functions without side effects.
 * Whoever checks gathers one Figures object and asks each rule with it; no rule knows of another
 * or of what is already unlocked. Numbers are compared with "at least", so a high figure satisfies
 * the lower steps as well. Optional figures count as 0 or as not done, so a check that lacks them
 * earns nothing by them.
 */
import type { RankDefinition } from "#/lib/config";
import type { AchievementCheckStats, EntryFigures } from "./figures";

export interface Figures extends EntryFigures, AchievementCheckStats {
  /** 0 when it can't be read. */
  level: number;
  /**
   * When undefined, no rank rule holds, since each compares with one exact id.
   */
  rank: RankDefinition["id"] | undefined;
  /** Local day key. */
  today: string;
}

/**
 * What unlocks each achievement, in the order in which they are announced. A rule may hold for ever: only
 * its first time counts. The catalogue states the same numbers in words.
 */
export const RULES: Readonly<Record<string, (figures: Figures) => boolean>> = {
  first_entry: ({ entries }) => entries >= 1,
  entries_10: ({ entries }) => entries >= 10,
  entries_50: ({ entries }) => entries >= 50,
  entries_100: ({ entries }) => entries >= 100,
  entries_365: ({ entries }) => entries >= 365,

  // The default stands in for a figure that wasn't handed over and lies below each border.
  streak_5: ({ currentStreak = 0 }) => currentStreak >= 5,
  streak_10: ({ currentStreak = 0 }) => currentStreak >= 10,
  streak_15: ({ currentStreak = 0 }) => currentStreak >= 15,
  streak_30: ({ currentStreak = 0 }) => currentStreak >= 30,
  streak_100: ({ currentStreak = 0 }) => currentStreak >= 100,

  level_5: ({ level }) => level >= 5,
  level_10: ({ level }) => level >= 10,
  level_25: ({ level }) => level >= 25,
  level_42: ({ level }) => level >= 42,
  // Equality, not "at least": at level 21 the rank is professional, and rank_advanced no longer
  // holds.
  rank_advanced: ({ rank }) => rank === "advanced",
  rank_professional: ({ rank }) => rank === "professional",
  rank_expert: ({ rank }) => rank === "expert",
  rank_platinum: ({ rank }) => rank === "platinum",
  rank_legend: ({ rank }) => rank === "legend",

  first_weekly: ({ weekly }) => weekly >= 1,
  first_monthly: ({ monthly }) => monthly >= 1,
  monthly_5: ({ monthly }) => monthly >= 5,
  first_quillaby: ({ gratitude }) => gratitude >= 1,
  perfect_month: ({ hasPerfectMonth }) => hasPerfectMonth,
  perfect_ten: ({ hasPerfectTen }) => hasPerfectTen,
  triple_reflection: ({ hasTripleDay }) => hasTripleDay,
  midnight_writer: ({ hasMidnightEntry }) => hasMidnightEntry,
  minimalist: ({ hasOneWordEntry }) => hasOneWordEntry,
  speed_demon: ({ mostWords }) => mostWords >= 1000,
  // The key has month and day but no year, so the year makes no difference. The day of creation
  // alone doesn't suffice: an entry begun on 24 December and last changed on the 26th misses, one
  // changed on the 25th earns.
  christmas_entry: ({ writtenDays }) => writtenDays.has("-12-24"),
  new_year_entry: ({ writtenDays }) => writtenDays.has("-01-01"),
  leap_day_writer: ({ writtenDays }) => writtenDays.has("-02-29"),

  // Nothing is rounded: 49.9 stays below 50.
  travel_50km: ({ totalDistance = 0 }) => totalDistance >= 50,
  travel_100km: ({ totalDistance = 0 }) => totalDistance >= 100,
  travel_500km: ({ totalDistance = 0 }) => totalDistance >= 500,
  travel_1000km: ({ totalDistance = 0 }) => totalDistance >= 1000,
  travel_50000km: ({ totalDistance = 0 }) => totalDistance >= 50_000,
  travel_100000km: ({ totalDistance = 0 }) => totalDistance >= 100_000,
  travel_500000km: ({ totalDistance = 0 }) => totalDistance >= 500_000,
  countries_1: ({ countriesCount = 0 }) => countriesCount >= 1,
  countries_3: ({ countriesCount = 0 }) => countriesCount >= 3,
  countries_5: ({ countriesCount = 0 }) => countriesCount >= 5,
  countries_10: ({ countriesCount = 0 }) => countriesCount >= 10,
  countries_20: ({ countriesCount = 0 }) => countriesCount >= 20,
  countries_50: ({ countriesCount = 0 }) => countriesCount >= 50,
  countries_100: ({ countriesCount = 0 }) => countriesCount >= 100,

  first_audio: ({ audio }) => audio >= 1,
  audio_5: ({ audio }) => audio >= 5,
  audio_20: ({ audio }) => audio >= 20,
  first_image: ({ images }) => images >= 1,
  image_5: ({ images }) => images >= 5,
  image_20: ({ images }) => images >= 20,
  image_50: ({ images }) => images >= 50,

  // The field may be absent, and the comparison turns that into false. Neither tour brings the
  // other's achievement.
  main_tour_completed: (figures) => figures.tour_completed === true,
  safe_tour_completed: (figures) => figures.safe_tour_completed === true,
  // Day keys are compared as text, which follows the calendar only while they are zero-padded with
  // the year first. An entry from today isn't enough.
  back_to_the_future: ({ firstDay, today }) => firstDay !== undefined && firstDay < today,
  custom_questions: ({ answersOwnQuestions }) => answersOwnQuestions,
};
