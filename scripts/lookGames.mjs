/** The game picker, each game as it begins, by its tile in the picker, and the ant war, which has none. */
export const GAME_PAGES = [undefined, "Snake", "Tic-Tac-Toe", "2048", "Sudoku", "StackAttack", "Ant Sim"]
  .map((title) => ({
    name: title ? `games-${title.toLowerCase().replace(" ", "-")}` : "games",
    path: "/",
    prepare: async (page) => {
      await page.evaluate(() => window.dispatchEvent(new CustomEvent("open-boredom-modal")));
      const picker = page.getByRole("dialog", { name: "Are you bored?" });
      await picker.waitFor();
      if (!title) return;
      // Two games are offered only in wide windows, which may become narrow afterwards.
      const size = page.viewportSize();
      await page.setViewportSize({ width: Math.max(size.width, 800), height: size.height });
      await picker.getByRole("button", { name: title }).click();
      await page.setViewportSize(size);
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
