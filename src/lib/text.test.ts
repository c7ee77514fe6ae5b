import { expect, test } from "vitest";
import { fill, formatCountdown, pick } from "./text";

test("values go into their placeholders as they are", () => {
  expect(fill("{count} things, {name}", { count: 3, name: "$& Ada {count}" })).toBe(
    "3 things, $& Ada {count}",
  );
  expect(fill("Tier {{tier}}", { tier: 7 })).toBe("Tier 7");
  expect(fill("{kept}", {})).toBe("{kept}");
});

test("a language that the journal does not speak shows English", () => {
  const texts = { de: "Hallo", en: "Hello", es: "Hola", fr: "Bonjour", it: "Ciao" };
  expect([pick("de", texts), pick("pt", texts), pick("constructor", texts)]).toEqual([
    "Hallo",
    "Hello",
    "Hello",
  ]);
});

test("a countdown is written in minutes and whole seconds", () => {
  expect([65_000, 59_999, -1, 6_000_000, NaN, undefined].map((ms) => formatCountdown(ms))).toEqual([
    "01:05",
    "00:59",
    "00:00",
    "100:00",
    "--:--",
    "--:--",
  ]);
});
