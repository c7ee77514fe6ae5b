import { expect, test } from "vitest";
import { formatNoteLockRemaining } from "./noteLockout";

test.each([
  [1, "1 Sekunde"],
  [59, "59 Sekunden"],
  [61, "2 Minuten"],
  [125, "3 Minuten"],
  [3600, "1 Stunde"],
  [86_399, "24 Stunden"],
  [86_400, "1 Tag"],
])("%i seconds are %s", (seconds, text) => {
  expect(formatNoteLockRemaining(seconds, "de")).toBe(text);
});
