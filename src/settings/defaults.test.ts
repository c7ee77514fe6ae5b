import { expect, test } from "vitest";
import type { SettingsRecord } from "./record";
import { type SettingName, settingOf } from "./defaults";

test.each<[SettingName, unknown, unknown]>([
  ["splashScreenEnabled", false, false],
  ["splashScreenEnabled", undefined, true],
  ["splashScreenEnabled", "false", true],
  ["fontSize", "20", 12],
  ["fontSize", Number.NaN, 12],
  ["fontSize", null, 12],
  ["language", "pt", "de"],
  ["defaultJournalMode", "quillaby", "quillaby"],
  ["quillabyOptional1TimeOfDay", "noon", "any"],
  ["psstMode", "true", true],
  ["psstOnBlur", "true", false],
])("%s stored as %j holds as %j", (name, stored, value) => {
  expect(settingOf({ [name]: stored } as SettingsRecord, name)).toBe(value);
});
