/** The game picker, each game as it begins, by its tile in the picker, and the ant war, which has none. */
export const GAME_PAGES = [undefined, "Snake", "Tic-Tac-Toe", "2048", "Sudoku"]
  .map((title) => ({
    name: title ? `games-${title.toLowerCase()}` : "games",
    path: "/",
    prepare: async (page) => {
      await page.evaluate(() => window.dispatchEvent(new CustomEvent("open-boredom-modal")));
      const picker = page.getByRole("dialog", { name: "Are you bored?" });
      await picker.waitFor();
      if (!title) return;
      await picker.getByRole("button", { name: title }).click();
      await page.getByRole("dialog", { name: title }).waitFor();
    },
  }))
  .concat({
    name: "games-ant-war",
    path: "/",
    prepare: async (page) => {
      await page.evaluate(() => window.dispatchEvent(new CustomEvent("open:vivera2")));
      await page.getByRole("dialog", { name: "VivEra 2" }).waitFor();
      await page.keyboard.press("q");
    },
  });
