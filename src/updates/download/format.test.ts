import { expect, test } from "vitest";
import { formatMegabytes, formatRemaining, formatSpeed, remainingSeconds } from "./format";
import { UPDATE_TEXTS } from "../updateTexts";

test("sizes, speeds and remaining times are written the way people read them", () => {
  expect([0, 1_048_576, 52_480_000].map(formatMegabytes)).toEqual(["0.0 MB", "1.0 MB", "50.0 MB"]);
  expect([0, 1_048_575, 1_048_576].map(formatSpeed)).toEqual(["0 KB/s", "1024 KB/s", "1.0 MB/s"]);
  expect([undefined, 0, 1, 59.2, 60, 61].map((seconds) => formatRemaining(UPDATE_TEXTS.de, seconds))).toEqual(
    [
      "Berechne...",
      "Berechne...",
      "Noch ca. 1 Sekunden",
      "Noch ca. 60 Sekunden",
      "Noch ca. 1 Minute",
      "Noch ca. 2 Minuten",
    ],
  );
  expect(remainingSeconds(100, 400, 10)).toBe(30);
  expect(remainingSeconds(0, 0, 0)).toBeUndefined();
});
