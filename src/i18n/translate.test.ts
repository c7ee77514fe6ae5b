import { expect, test } from "vitest";
import type { ListKey, TextKey } from "./texts";
import { SUPPORTED_LANGUAGES } from "#/lib/text";
import { loadTexts, translate } from "./translate";

const lookUp = translate as (lang: string, key: string) => unknown;

test("keys that lead nowhere give the empty text, never another language's", async () => {
  await Promise.all(SUPPORTED_LANGUAGES.map(loadTexts));
  const save: TextKey = "general.save";
  expect(translate("it", save)).toBe("Salva");
  expect(translate("xx", save)).toBe("Speichern");
  expect(translate("constructor", save)).toBe("Speichern");
  const days: ListKey = "home.dayLabels";
  expect(translate("de", days)).toHaveLength(7);
  for (const key of ["", "general.nothing", "nothing.save", "general.constructor", "home.dayLabels.length"]) {
    expect(lookUp("en", key), key).toBe("");
  }
});
