import { expect, test } from "vitest";
import { DAILY_FACTS } from "./dailyFacts";

test("every language has 30 general facts and 20 about gratitude, so that no day loses its fact", () => {
  const lists = Object.values(DAILY_FACTS);
  expect(lists.map(({ general, gratitude }) => [general.length, gratitude.length])).toEqual(
    lists.map(() => [30, 20]),
  );
  expect(new Set(lists.flatMap(({ general, gratitude }) => [...general, ...gratitude])).size).toBe(250);
});
