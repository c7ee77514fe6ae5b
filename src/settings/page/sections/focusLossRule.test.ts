import { beforeEach, expect, test, vi } from "vitest";
import type { SettingsRecord } from "../../record";
import { blockersOf, type FocusLossField, focusLossPatch } from "./focusLossRule";

const device = vi.hoisted(() => ({ isPhone: false }));
vi.mock("#/lib/isPhone", () => ({ isPhone: () => device.isPhone }));
beforeEach(() => void Object.assign(device, { isPhone: false }));

test.each<[Partial<typeof device>, SettingsRecord, FocusLossField[]]>([
  [
    {},
    { sudokuOnBlur: true, psstOnBlur: true, snakeOnBlur: true },
    ["psstOnBlur", "snakeOnBlur", "sudokuOnBlur"],
  ],
  // What this device has no row for could never be switched off again.
  [{ isPhone: true }, { psstOnBlur: true, snakeOnBlur: true }, ["snakeOnBlur"]],
  [{}, { logoutOnBlur: true }, []],
])("on %j with %j the lock on focus loss is kept off by %j", (kind, settings, blockers) => {
  Object.assign(device, kind);
  expect(blockersOf("logoutOnBlur", settings)).toEqual(blockers);
});

test("a cover game takes another one's place, and psst mode changes only itself", () => {
  expect(focusLossPatch("sudokuOnBlur", true)).toEqual({
    snakeOnBlur: false,
    ticTacToeOnBlur: false,
    game2048OnBlur: false,
    sudokuOnBlur: true,
  });
  expect(focusLossPatch("psstOnBlur", true)).toEqual({ psstOnBlur: true });
});
