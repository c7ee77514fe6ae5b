import { expect, test } from "vitest";
import type { SettingsRecord } from "./record";
import { type SettingName, settingOf, soundSettings } from "./defaults";

test.each<[SettingName, unknown, unknown]>([
  ["splashScreenEnabled", false, false],
  ["splashScreenEnabled", undefined, true],
  ["splashScreenEnabled", "false", true],
  ["fontSize", "20", 12],
  ["fontSize", Number.NaN, 12],
  ["fontSize", null, 12],
  ["fontSize", 1e300, 22],
  ["quillabyCount", -1, 3],
  ["language", "pt", "de"],
  ["defaultJournalMode", "quillaby", "quillaby"],
  ["quillabyOptional1TimeOfDay", "noon", "any"],
  ["psstMode", "true", true],
  ["psstOnBlur", "true", false],
])("%s stored as %j holds as %j", (name, stored, value) => {
  expect(settingOf({ [name]: stored } as SettingsRecord, name)).toBe(value);
});

test("values of the wrong kind count as absent, and the rest of the record stands", () => {
  const stored = {
    userName: { a: 1 },
    autoTitleCustom: 5,
    fontSize: null,
    homeLocation: { latitude: 49, longitude: 8, displayName: 5 },
    dismissedReflections: "all",
    quotes: [null, "One day"],
    psstMode: "true",
    language: "en",
    fieldOfALaterVersion: [1],
  };
  const { quotes: _, psstMode, language, fieldOfALaterVersion } = stored;
  const sound = { homeLocation: null, quotes: ["One day"], psstMode, language, fieldOfALaterVersion };
  expect(soundSettings(stored)).toEqual(sound);
  for (const broken of [null, undefined, 5, "text", ["text"]]) expect(soundSettings(broken)).toEqual({});
});

test("a place without its longer names is one", () => {
  const homeLocation = { latitude: 49.4, longitude: 8.7 };
  expect(soundSettings({ homeLocation })).toEqual({ homeLocation });
});
