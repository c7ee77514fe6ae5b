import { type LanguageCode, pick } from "#/lib/text";
import { DAILY_FACTS, type FactLists } from "./dailyFacts";

interface DailyFact {
  /** 1 to 360 */
  day: number;
  text: string;
  type: keyof FactLists;
}

const SLOTS = 360;
const GRATITUDE_SLOTS = 108;

/** 32-bit FNV-1a */
export function fnv1a32(text: string): number {
  let hash = 2_166_136_261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16_777_619);
  return hash >>> 0;
}

/** The same numbers from 0 to 1 for the same seed, on every device. */
export function createLcgRandom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (Math.imul(1_664_525, state) + 1_013_904_223) >>> 0;
    return state / 4_294_967_295;
  };
}

/** A year's facts in an order that is the same on every device, so that none has to be stored. */
export function buildDailyFactSchedule(
  lang: string,
  general: readonly string[],
  gratitude: readonly string[],
): readonly DailyFact[] {
  const slotsOf = (type: keyof FactLists, facts: readonly string[], count: number) =>
    Array.from({ length: count }, (_, i) => ({ type, text: facts[i % facts.length] ?? "" }));
  const slots = [
    ...slotsOf("general", general, SLOTS - GRATITUDE_SLOTS),
    ...slotsOf("gratitude", gratitude, GRATITUDE_SLOTS),
  ];
  const random = createLcgRandom(fnv1a32(`${lang}|mixed|v1`));
  for (let last = slots.length - 1; last > 0; last--) {
    const other = Math.floor(random() * (last + 1));
    const [a, b] = [slots[last], slots[other]];
    if (a && b) [slots[last], slots[other]] = [b, a];
  }
  return Object.freeze(slots.map((slot, i) => ({ day: i + 1, ...slot })));
}

const scheduleOf = (lang: LanguageCode) =>
  buildDailyFactSchedule(lang, DAILY_FACTS[lang].general, DAILY_FACTS[lang].gratitude);

export const DAILY_FACT_SCHEDULES = {
  de: scheduleOf("de"),
  en: scheduleOf("en"),
  es: scheduleOf("es"),
  fr: scheduleOf("fr"),
  it: scheduleOf("it"),
};

export function getDailyFact(lang: string, now = new Date()): string {
  const schedule = pick(lang, DAILY_FACT_SCHEDULES);
  const lastDayBefore = new Date(now.getFullYear(), 0, 0);
  const day = Math.floor((now.getTime() - lastDayBefore.getTime()) / 86_400_000);
  return schedule[day % schedule.length]?.text ?? "";
}
