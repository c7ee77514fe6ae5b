import { expect, test } from "vitest";
import { SUPPORTED_LANGUAGES } from "#/lib/text";
import { loadTexts, UI_TEXT_TABLES } from "./translate";

/** Every text and list of a table, by its dotted key. */
function flatten(node: object, path = ""): Map<string, string | string[]> {
  return new Map(
    Object.entries(node).flatMap(([name, value]) =>
      typeof value === "string" || Array.isArray(value)
        ? [[path + name, value] as const]
        : [...flatten(value, `${path}${name}.`)],
    ),
  );
}

/** What no translation may change: the number of texts, the gaps that screens fill, the pictures. */
const frameOf = (value: string | string[] | undefined) =>
  [value].flat().map((text) => text?.match(/\{+\w+\}+|\p{Extended_Pictographic}/gu)?.toSorted());

test("every language says the same things as the German table, in its order", async () => {
  await Promise.all(SUPPORTED_LANGUAGES.map(loadTexts));
  const german = flatten(UI_TEXT_TABLES.de);
  for (const lang of SUPPORTED_LANGUAGES) {
    const texts = flatten(UI_TEXT_TABLES[lang]!);
    expect([...texts.keys()], lang).toEqual([...german.keys()].filter((key) => texts.has(key)));
    for (const [key, value] of texts) {
      expect(frameOf(value), `${lang} ${key}`).toEqual(frameOf(german.get(key)));
      expect(
        [value].flat().every((text) => /^\S.*\S$|^\S$/u.test(text)),
        `${lang} ${key} is one line`,
      ).toBe(true);
    }
  }
});
