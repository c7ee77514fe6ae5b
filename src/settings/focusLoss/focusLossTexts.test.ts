import { expect, test } from "vitest";
import {
  coverGameDescription,
  coverGameDescriptionInWindow,
  coverGameLabel,
  lockOnBlurConflictHint,
} from "./focusLossTexts";

test("a cover game is named in the reader's words, and as the device does it", () => {
  expect(coverGameLabel("it", true, "ticTacToe")).toBe("⭕ Tris alla riapertura");
  expect(coverGameLabel("de", false, "ticTacToe")).toBe("⭕ 3 Gewinnt bei Fokusverlust");
  expect(coverGameLabel("nl", false, "snake")).toBe("🐍 Snake on focus loss");
  expect(coverGameDescription("es", true, "sudoku")).toContain("Inicia Sudoku como tapadera");
  expect(coverGameDescription("es", false, "sudoku")).toMatch(/^Juega a Sudoku .* de forma divertida!$/);
  expect(coverGameDescriptionInWindow("es", "sudoku")).toMatch(/^Juega Sudoku .* con lógica!$/);
  expect(coverGameDescriptionInWindow("es", "ticTacToe")).toMatch(/^Juega al 3 en Raya /);
  expect(lockOnBlurConflictHint("fr", true)).toContain("« Verrouiller en quittant l'application »");
});
