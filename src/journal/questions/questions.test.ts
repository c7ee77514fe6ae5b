import { afterEach, expect, test } from "vitest";
import { REFLECTION_QUESTIONS } from "./catalogue";
import { getQuestionById, getQuestionOfTheDay, questionText } from "./questions";

const homeZone = process.env.TZ;
afterEach(() => {
  process.env.TZ = homeZone;
});

test("300 different questions fit their card, 141 of them ask in every language", () => {
  const languages = REFLECTION_QUESTIONS.map(({ de, en, es, fr, it }) => [de, en, es, fr, it]);
  const texts = languages.flat();
  expect(new Set(texts).size).toBe(1500);
  expect(texts.filter((text) => text.length > 62 || text !== text.trim())).toEqual([]);
  const asking = languages.map((question) => question.filter((text) => text.endsWith("?")).length);
  expect(asking.filter((count) => count === 5)).toHaveLength(141);
  expect(asking.filter((count) => count === 0)).toHaveLength(159);
});

test.each([
  ["2025-01-01T12:00", 2],
  ["2024-10-25T12:00", 300],
  ["2025-10-27T12:00", 1],
  ["2025-12-31T12:00", 66],
  ["2024-12-31T12:00", 67],
  // In summer the question changes at one in the morning.
  ["2025-06-15T00:30", 166],
  ["2025-06-15T01:00", 167],
  ["2025-01-15T00:30", 16],
])("%s asks question %i", (time, id) => {
  process.env.TZ = "Europe/Berlin";
  expect(getQuestionOfTheDay(new Date(time))?.id).toBe(id);
});

test("a question is found by its number only", () => {
  expect(getQuestionOfTheDay(new Date("soon"))).toBeUndefined();
  expect([0, 301, "5", undefined].map(getQuestionById)).toEqual(Array(4).fill(undefined));
  const question = getQuestionById(5)!;
  expect(["de", "es", "fr"].map((lang) => questionText(lang, question))).toEqual([
    question.de,
    question.es,
    question.fr,
  ]);
});
