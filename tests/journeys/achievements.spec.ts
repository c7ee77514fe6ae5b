import { expect, openJournal, test } from "./journey";

test("a first entry unlocks its achievement, once and for good", async ({ page }) => {
  await openJournal(page, "/");
  const toast = page.getByRole("status").filter({ hasText: "Achievement Unlocked!" });
  // Whoever is here this early is greeted as a legend first.
  await expect(toast).toContainText("Beta Legend");
  await toast.getByRole("button", { name: "Close" }).click();
  await page.getByRole("link", { name: /New Entry/ }).click();
  await page.getByPlaceholder("Title...").fill("First snow");
  await page.getByRole("textbox").last().fill("It snowed on the way home.");
  await page.getByRole("button", { name: "Save", exact: true }).click();
  await expect(toast).toContainText("The Journey Begins");
  await toast.getByRole("button", { name: "Close" }).click();
  await expect(toast).toHaveCount(0);

  await page.goto("/#/achievements");
  for (const again of [false, true]) {
    if (again) {
      await page.reload();
      await openJournal(page);
    }
    await expect(page.getByText("2/111")).toBeVisible();
    await expect(page.getByRole("definition").first()).toHaveText("110");
    await expect(page.getByRole("listitem").filter({ hasText: "The Journey Begins" })).toContainText(
      String(new Date().getFullYear()),
    );
    // The rules look again a second after the journal was opened.
    await page.waitForTimeout(2000);
    await expect(toast).toHaveCount(0);
  }
});
