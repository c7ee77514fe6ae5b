import { expect, openJournal, test } from "./journey";

test("a game has the input to itself, and afterwards one writes on where one was", async ({ page }) => {
  await openJournal(page, "/#/journal");
  const text = page.locator("main [contenteditable=true]");
  await text.click();
  await page.keyboard.type("Snow on bridge /");
  for (let i = 0; i < 8; i++) await page.keyboard.press("ArrowLeft");
  await page.evaluate(() => dispatchEvent(new CustomEvent("open:vivera2")));
  const game = page.getByRole("dialog", { name: /on its way/ });
  await expect(game).toBeFocused();
  // The open menu of commands would take Enter.
  await page.keyboard.type("not for the page");
  await page.keyboard.press("Enter");
  await page.keyboard.press("Escape");
  await expect(game).toBeHidden();
  await page.keyboard.type("the ");
  await expect(text).toHaveText("Snow on the bridge /");
});
