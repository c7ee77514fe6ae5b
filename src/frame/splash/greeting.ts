import type { TextKey } from "#/i18n/texts";

const isDay = (now: Date, month: number, ...days: number[]) =>
  now.getMonth() === month - 1 && days.includes(now.getDate());

export const isEpiphany = (now: Date): boolean => isDay(now, 1, 6);

/** 18 to 30 December */
const isSnowSeason = (now: Date) => now.getMonth() === 11 && now.getDate() >= 18 && now.getDate() <= 30;

const NIGHT_GREETINGS = ["splash.nightOwl", "splash.nightQuiet", "splash.nightGoodNight"] as const;

/** The greeting of a moment: feasts first, then the hour. */
export function greetingFor(now: Date, random = Math.random): TextKey {
  if (isDay(now, 12, 24, 25)) return "splash.merrychristmas";
  if (isDay(now, 12, 31) || isDay(now, 1, 1)) return "splash.happynewyear";
  if (isEpiphany(now)) return "splash.epiphany";
  if (isDay(now, 2, 29)) return "splash.leapday";
  const hour = now.getHours();
  if (hour === 23 || hour < 3) return NIGHT_GREETINGS[Math.floor(random() * 3)] ?? "splash.nightOwl";
  if (hour < 11) return "splash.goodMorning";
  if (hour < 17) return "splash.niceToSeeYou";
  return "splash.goodEvening";
}

/** "20✦C+M+B+26", as it is chalked on doors. */
export function houseBlessing(now: Date): string {
  const year = String(now.getFullYear());
  return `${year.slice(0, 2)}✦C+M+B+${year.slice(2)}`;
}

// The shades keep white, and in the light look dark grey, readable everywhere.
const SKIES = {
  dark: {
    night: ["#1e1b4b", "#3b0764", "#0f172a"],
    morning: ["#3b1d6e", "#7a1f4f", "#8a3a14"],
    afternoon: ["#1e3a8a", "#3b1d6e", "#7a1f4f"],
    evening: ["#6b2c14", "#5e1730", "#2e1550"],
  },
  light: {
    night: ["#8f96a3", "#b3b9c4"],
    morning: ["#e5e7eb", "#bfc5ce"],
    afternoon: ["#f9fafb", "#d8dce2"],
    evening: ["#dfe2e8", "#bcc2cd"],
  },
};

function partOfDay(hour: number): keyof typeof SKIES.dark {
  if (hour === 23 || hour < 6) return "night";
  if (hour < 12) return "morning";
  return hour < 18 ? "afternoon" : "evening";
}

export function skyFor(now: Date, isLight: boolean): string {
  if (isEpiphany(now) && !isLight) return "linear-gradient(to bottom, #020617, #1e1b4b, #0f172a)";
  const shades = SKIES[isLight ? "light" : "dark"][partOfDay(now.getHours())];
  return `linear-gradient(to bottom right, ${shades.join(", ")})`;
}

export type ParticleKind = "stars" | "snow" | "dots";

export function particleKindFor(now: Date): ParticleKind {
  if (isEpiphany(now)) return "stars";
  return isSnowSeason(now) ? "snow" : "dots";
}
