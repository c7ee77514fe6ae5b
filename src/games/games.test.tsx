import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { AchievementContext, type AchievementsValue } from "#/achievements/store/context";
import { pressBackKey } from "#/lib/backKey";
import { onWindowEvent } from "#/lib/events";
import { renderIn } from "../../tests/inLanguage";
import { Game2048 } from "./game2048/Game2048";
import { GotchiGame } from "./gotchi/GotchiGame";
import { BoredomModal } from "./picker/BoredomModal";
import { SnakeGame } from "./snake/SnakeGame";
import { StackAttackGame } from "./stackAttack/StackAttackGame";
import { SudokuGame } from "./sudoku/SudokuGame";
import { TicTacToeGame } from "./ticTacToe/TicTacToeGame";

const steps: string[] = [];
const note = (step: string) => () => void steps.push(step);
const held = new Set<string>();
const achievements = {
  unlockAchievement: (id: string) => void held.add(id),
  hasAchievement: (id: string) => held.has(id),
  checkAndUnlockAchievements: async () => undefined,
} as Partial<AchievementsValue> as AchievementsValue;
const draw = (view: React.ReactElement) =>
  renderIn("en", <AchievementContext value={achievements}>{view}</AchievementContext>);

beforeEach(() => {
  localStorage.clear();
  held.clear();
  steps.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const picker = (
  <BoredomModal
    onClose={note("close")}
    onPlaySnake={note("snake")}
    onPlayTicTacToe={note("ticTacToe")}
    onPlay2048={note("2048")}
    onPlaySudoku={note("sudoku")}
    onPlayStackAttack={note("stackAttack")}
    onPlayGotchi={note("gotchi")}
    onPlayAntSim={note("antSim")}
  />
);
const tiles = () => document.querySelectorAll('[role="dialog"] .grid > button').length;

test("whoever ticks the box and chooses a game plays it, and isn't asked again", async () => {
  await page.viewport(700, 800);
  const stop = onWindowEvent("boredom-modal-disabled", note(`told`));
  await draw(picker);
  expect(tiles()).toBe(5);
  await userEvent.keyboard("{Escape}{Enter} ");
  await page.getByRole("checkbox").click();
  await page.getByRole("button", { name: "2048" }).click();
  expect(steps).toEqual(["told", "close", "2048"]);
  expect(localStorage.getItem("boredom_modal_disabled")).toBe("true");
  stop();
});

test("the pet stays a secret until its achievement is there", async () => {
  await page.viewport(800, 800);
  const { unmount } = await draw(picker);
  expect(tiles()).toBe(7);
  await page.getByRole("button", { name: "???" }).click({ force: true });
  expect(steps).toEqual([]);
  await unmount();
  held.add("binary_master");
  await draw(picker);
  await page.getByRole("button", { name: "Gotchi" }).click();
  expect(steps).toEqual(["close", "gotchi"]);
});

test.each([SnakeGame, TicTacToeGame, Game2048, SudokuGame, StackAttackGame, GotchiGame])(
  "a phone's Back leaves the game: %o",
  async (Game) => {
    await draw(<Game onClose={note("close")} />);
    await expect.element(page.getByRole("dialog")).toHaveFocus();
    pressBackKey();
    expect(steps).toEqual(["close"]);
  },
);

test.each([
  [SnakeGame, ".game-board i"],
  [Game2048, ".tile"],
  [StackAttackGame, ".stack-cell--block"],
])("high contrast leaves the pieces their colours: %o", async (Game, piece) => {
  vi.spyOn(Math, "random").mockReturnValue(0);
  const colorWith = async (value: "none" | "active") => {
    await cdp().send("Emulation.setEmulatedMedia", { features: [{ name: "forced-colors", value }] });
    const { unmount } = await draw(<Game onClose={note("close")} />);
    const block = document.querySelector<HTMLElement>(piece)!;
    // On a busy machine it has just fallen here, and would still be changing its colour.
    block.style.transition = "none";
    const color = getComputedStyle(block).backgroundColor;
    await unmount();
    return color;
  };
  const forced = await colorWith("active");
  expect(forced).toBe(await colorWith("none"));
});

test("the snake runs into the wall; then only a new game or a way out leads on", async () => {
  // The next food lies in the corner, never in the snake's way.
  vi.spyOn(Math, "random").mockReturnValue(0);
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "setTimeout", "clearTimeout"] });
  await draw(<SnakeGame onClose={note("close")} />);
  expect(held).toEqual(new Set(["first_snake"]));
  for (let i = 0; i < 30; i++) await vi.advanceTimersByTimeAsync(220);
  await expect.element(page.getByText("Game Over!")).toBeVisible();
  expect(localStorage.getItem("snake_highscore")).toBe("10");
  await userEvent.keyboard("{Escape}p");
  expect(steps).toEqual([]);
  pressBackKey();
  expect(steps.splice(0)).toEqual(["close"]);
  await userEvent.keyboard(" ");
  await expect.element(page.getByText("Game Over!")).not.toBeInTheDocument();
  await userEvent.keyboard("{Escape}");
  expect(steps).toEqual(["close"]);
});

test("tic-tac-toe is played by keys, and the focus survives the computer's move", async () => {
  await draw(<TicTacToeGame onClose={note("close")} />);
  const corner = page.getByRole("button", { name: "Field 1:" });
  corner.element().focus();
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("Computer is thinking...")).toBeVisible();
  vi.runAllTimers();
  await expect.element(page.getByText("It's your turn!")).toBeVisible();
  await expect.element(corner).toHaveFocus();
  await expect.element(corner).toHaveAccessibleName("Field 1: X");
});

test("a sudoku is filled by fingers and by keys, and opens again as it was closed", async () => {
  const { unmount } = await draw(<SudokuGame onClose={note("close")} />);
  const free = page.getByRole("button", { name: /: empty$/ });
  await free.first().click();
  const name = page.getByRole("button", { pressed: true, name: /^\d\/\d/ });
  const place = name.element().getAttribute("aria-label")!.slice(0, 3);
  await page.getByRole("button", { name: "7", exact: true }).click();
  const cell = page.getByRole("button", { name: `${place}:` });
  await expect.element(cell).toHaveAccessibleName(`${place}: 7`);
  await userEvent.keyboard("{Backspace}3");
  await expect.element(cell).toHaveAccessibleName(`${place}: 3`);
  await unmount();
  await draw(<SudokuGame onClose={note("close")} />);
  await expect.element(cell).toHaveAccessibleName(`${place}: 3`);
});
