import { expect, openJournal, test } from "./journey";

test("a first entry unlocks its achievement, once and for good", async ({ page }) => {
  // Nights and holidays have achievements of their own.
  await page.clock.install({ time: new Date("2026-11-17T15:00:00") });
  await openJournal(page, "/");
  const toast = page.getByRole("status").filter({ hasText: "Achievement Unlocked!" });
  // On a busy machine it has closed by itself before.
  const close = () =>
    toast
      .getByRole("button", { name: "Close" })
      .click({ timeout: 8000 })
      .catch(() => undefined);
  // Whoever is here this early is greeted as a legend first.
  await expect(toast).toContainText("Beta Legend");
  await close();
  await page.getByRole("link", { name: /New Entry/ }).click();
  await page.getByPlaceholder("Title...").fill("First snow");
  await page.getByRole("textbox").last().fill("It snowed on the way home.");
  await page.getByRole("button", { name: "Save", exact: true }).click();
  await expect(toast).toContainText("The Journey Begins");
  await close();
  await expect(toast).toHaveCount(0);

  const readXP = () => page.evaluate(async () => (await window.api.level.getUserLevel()).totalXP);
  const earned = await readXP();
  expect(earned).toBeGreaterThan(50);
  await page.goto("/#/achievements");
  for (const again of [false, true]) {
    if (again) {
      await page.reload();
      await openJournal(page);
    }
    await expect(page.getByText("2/111")).toBeVisible();
    await expect(page.getByRole("definition").first()).toHaveText("110");
    await expect(page.getByRole("listitem").filter({ hasText: "The Journey Begins" })).toContainText("2026");
    // The rules look again a second after the journal was opened.
    await page.waitForTimeout(2000);
    await expect(toast).toHaveCount(0);
    expect(await readXP()).toBe(earned);
  }
});
