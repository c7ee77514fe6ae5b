import { afterEach, expect, test } from "vitest";
import { buildDailyFactSchedule, getDailyFact } from "./dailyFact";
import { DAILY_FACTS } from "./dailyFacts";

const homeZone = process.env.TZ;
afterEach(() => {
  process.env.TZ = homeZone;
});

const numbered = (name: string, count: number) => Array.from({ length: count }, (_, i) => `${name} ${i}`);

// Every device shows the same fact on the same day, older versions too: the order must never change.
test.each([
  ["de", ["gratitude 8", "general 8", "general 28", "general 5", "gratitude 6", "general 3"], "general 6"],
  ["en", ["gratitude 8", "general 16", "general 6", "general 22", "general 27", "gratitude 15"], "general 9"],
  ["es", ["general 6", "general 29", "gratitude 5", "gratitude 4", "gratitude 7", "general 3"], "general 5"],
])("the year's order in %s", (lang, first, last) => {
  const texts = buildDailyFactSchedule(lang, numbered("general", 30), numbered("gratitude", 20)).map(
    ({ text }) => text,
  );
  expect(texts.slice(0, 6)).toEqual(first);
  expect(texts).toHaveLength(360);
  expect(texts.at(-1)).toBe(last);
});

test("the day of the year chooses", () => {
  process.env.TZ = "Europe/Berlin";
  const on = (moment: string, lang = "de") => getDailyFact(lang, new Date(moment));
  expect(on("2026-01-01T00:00")).toBe(DAILY_FACTS.de.general[8]);
  expect(on("2026-01-01T23:59")).toBe(on("2026-01-01T00:00"));
  expect(on("2026-12-27T12:00")).toBe(on("2026-01-01T12:00"));
  expect(on("2026-12-26T12:00")).toBe(DAILY_FACTS.de.gratitude[8]);
  expect(DAILY_FACTS.fr.general).toContain(on("2026-01-02T12:00", "fr"));
  expect(on("2026-01-01T12:00", "en")).toBe(DAILY_FACTS.en.general[16]);
});
