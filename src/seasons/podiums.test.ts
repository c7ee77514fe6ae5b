import { beforeEach, expect, test } from "vitest";
import { getLocalizedSeasonName, readSeasonPodiums } from "./podiums";

beforeEach(() => localStorage.clear());

test("won places are read as they came, and a broken list is none", () => {
  const podium = { rank: 4, season_id: 7, name_en: "Autumn" };
  const read = (text: string) => {
    localStorage.setItem("quillaby_season_podiums", text);
    return readSeasonPodiums();
  };
  expect(readSeasonPodiums()).toEqual([]);
  expect(["[", "null", "{}"].map(read)).toEqual([[], [], []]);
  expect(read(JSON.stringify([podium, null]))).toEqual([podium]);
});

test.each([
  ["de", "Herbst"],
  ["es", "Autumn"],
  ["fr", "Autumn"],
])("a season's name in %s", (lang, name) => {
  expect(getLocalizedSeasonName({ name_de: "Herbst", name_en: "Autumn", name_es: "" }, lang)).toBe(name);
  expect(getLocalizedSeasonName({ name_de: "Herbst", name_en: "" }, "fr")).toBe("Herbst");
});
