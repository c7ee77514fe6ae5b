import { expect, openJournal, test } from "./journey";

test("a secret leads to riddles, whose clock runs on behind the lock and in every window", async ({
  page,
  context,
}) => {
  await openJournal(page, "/");
  await page.evaluate(() => window.unlockAchievement!("binary_master"));
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem("quillaby_riddle_eligible_since")))
    .not.toBeNull();
  await page.reload();
  await openJournal(page);
  const clock = page.getByRole("timer");
  await page.getByRole("button", { name: "Yes, let's go" }).click({ timeout: 60_000 });
  const expiry = () =>
    page.evaluate(
      () =>
        (JSON.parse(localStorage.getItem("quillaby_riddle_state_v1") ?? "{}") as Record<string, unknown>)
          .activeQuestionExpiresAt,
    );
  await expect(clock).toBeVisible();
  const before = await expiry();
  await page.evaluate(() => window.dispatchEvent(new CustomEvent("logout")));
  await openJournal(page);
  await expect(clock).toBeVisible({ timeout: 60_000 });
  expect(await expiry()).toBe(before);

  const other = await context.newPage();
  await openJournal(other, "/");
  await other.getByRole("textbox", { name: "Your answer..." }).fill("A quiz", { timeout: 60_000 });
  await other.keyboard.press("Enter");
  await expect(clock).toHaveCount(0);
  expect(await expiry()).toBeNull();
});

test("a riddle lies over a game, and gives the keys back", async ({ page, context }) => {
  await openJournal(page, "/");
  await page.evaluate(() => window.dispatchEvent(new CustomEvent("open-boredom-modal")));
  await page.getByRole("button", { name: "2048" }).click();
  const game = page.getByRole("dialog", { name: "2048" });
  await expect(game).toBeVisible();
  const board = await game.textContent();
  const other = await context.newPage();
  await other.goto("/");
  await other.evaluate(() => localStorage.setItem("quillaby_riddle_state_v1", '{"status":"active"}'));

  const answer = page.getByRole("textbox", { name: "Your answer..." });
  await answer.fill("quis", { timeout: 60_000 });
  await page.keyboard.press("Backspace");
  await page.keyboard.press("ArrowLeft");
  await page.keyboard.press("ArrowRight");
  expect(await game.textContent()).toBe(board);
  await page.keyboard.type("z");
  await page.keyboard.press("Enter");
  await expect(answer).toHaveCount(0);
  // One at a time: a second key at once isn't heard, and the tiles may lie at the left already.
  let presses = 0;
  await expect
    .poll(async () => {
      await page.keyboard.press(presses++ % 2 === 0 ? "ArrowLeft" : "ArrowUp");
      return game.textContent();
    })
    .not.toBe(board);
});
