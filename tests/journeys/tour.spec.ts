import { expect, openJournal, test } from "./journey";

test("the tour shows the home page and the sidebar of a new desktop, once", async ({ page, desktopHost }) => {
  await desktopHost.install();
  await openJournal(page, "/");
  // The journal page has questions for new users; they must not come up under the tour.
  await page.evaluate(() => {
    for (const asked of ["quillaby_seen_first_reflection_prompt", "quillaby_daily_reminder_asked"])
      localStorage.removeItem(asked);
  });
  await page.getByRole("button", { name: "Yes, start the tour" }).click();
  const card = page.getByRole("dialog");
  const ring = page.locator("[data-tour-overlay] > div").first();

  const steps = [
    ["Welcome to Quillaby! 👋", "calendar-container"],
    ["Your Streak Calendar", "calendar-container"],
    ["Your Progress Bar", "calendar-legend"],
    ["Create a New Entry", "new-entry-button"],
    ["Your Entries in the Feed", "feed-container", "feed"],
    ["Entry Card", "entry-card", "feed"],
    // The pages between have targets of their own.
    ...Array.from({ length: 3 }, () => []),
    ["Dark / Light Mode", "theme-toggle", "settings"],
    ["Security & Password", "password-section", "settings"],
    ["Your Feedback Matters! 💬", "feedback-button", "about"],
    ["The Safe – Your Secret Notes 🔐", "safe-button"],
    ["Tour Complete! 🎉", "calendar-container"],
  ];
  for (const [title, target, path = ""] of steps) {
    if (title) {
      await expect(card.getByRole("heading")).toHaveText(title);
      await expect(page).toHaveURL(path ? new RegExp(`#/${path}$`) : /:\d+\/(#\/)?$/);
      await expect(async () => {
        const around = await ring.boundingBox();
        const shown = await page.locator(`[data-tour="${target}"]`).first().boundingBox();
        expect(around?.x).toBeCloseTo((shown?.x ?? NaN) - 8, 0);
        expect(around?.y).toBeCloseTo((shown?.y ?? NaN) - 8, 0);
      }).toPass();
    }
    if (page.url().endsWith("#/journal")) {
      await page.waitForTimeout(1000);
      await expect(card).toHaveCount(1);
    }
    await card.getByRole("button", { name: "Next" }).click();
  }
  await expect(card).toBeHidden();

  await page.reload();
  await openJournal(page);
  await expect(page.getByRole("heading", { name: "Quillaby" })).toBeVisible();
  await page.waitForTimeout(1500);
  await expect(page.getByRole("button", { name: "Yes, start the tour" })).toBeHidden();
});
