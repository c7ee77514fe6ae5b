import { expect, test } from "vitest";
import { coverGameDescription, coverGameLabel, lockOnBlurConflictHint } from "./focusLossTexts";

test("a cover game is named in the reader's words, and as the device does it", () => {
  expect(coverGameLabel("it", true, "ticTacToe")).toBe("⭕ Tris alla riapertura");
  expect(coverGameLabel("de", false, "ticTacToe")).toBe("⭕ 3 Gewinnt bei Fokusverlust");
  expect(coverGameLabel("nl", false, "snake")).toBe("🐍 Snake on focus loss");
  expect(coverGameDescription("es", true, "sudoku")).toContain("Inicia Sudoku como tapadera");
  expect(lockOnBlurConflictHint("fr", true)).toContain("« Verrouiller en quittant l'application »");
});
