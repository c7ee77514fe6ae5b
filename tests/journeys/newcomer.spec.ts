import { expect, onTopBar, test } from "./journey";

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, timezoneId: "UTC" });

test("somebody's first evening, from the first password to the next opening", async ({ page }) => {
  test.slow();
  const passwords = page.locator('input[type="password"]');
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const main = page.getByRole("main");

  // On some days several achievements come at once, and their notices lie over the calendar.
  await page.clock.install({ time: new Date("2026-10-14T19:30:00Z") });
  await page.goto("/");
  await passwords.first().fill("evening light");
  await passwords.last().fill("evening light");
  await passwords.last().press("Enter");
  await page.getByLabel("What should I call you?").fill("Ada");
  await page.keyboard.press("Enter");

  await main.getByRole("link", { name: /New Entry/ }).tap();
  await button("No, later").tap();
  await page.getByRole("dialog", { name: "Daily Reminder" }).getByRole("button", { name: "Close" }).tap();
  await page.getByPlaceholder("Title...").fill("First snow");
  await page.getByRole("textbox", { name: /^Write or type/ }).fill("It began on the bridge.");
  const photo = await page.evaluate(() => {
    const canvas = document.createElement("canvas");
    canvas.getContext("2d")?.fillRect(0, 0, 200, 150);
    return canvas.toDataURL("image/jpeg").split(",")[1] ?? "";
  });
  const chooser = page.locator('input[type="file"]').first();
  await chooser.setInputFiles({
    name: "bridge.jpg",
    mimeType: "image/jpeg",
    buffer: Buffer.from(photo, "base64"),
  });
  await button("Save").tap();
  await expect(button("Edit")).toBeVisible();
  await expect(button("Attachments 1")).toBeVisible();

  await button("Home").tap();
  await expect(main.getByText(/^1\s*Journal/)).toBeVisible();
  await onTopBar(page, async () => {
    await button("Calendar").tap({ timeout: 4000 });
    await page.getByRole("dialog").locator('[aria-current="date"]').tap({ timeout: 4000 });
  });
  await expect(page.getByPlaceholder("Title...")).toHaveValue("First snow");

  await button("Feed").tap();
  await expect(main.getByRole("link", { name: /^First snow/ }).locator("img")).toBeVisible();

  await page.evaluate(() => window.dispatchEvent(new CustomEvent("logout")));
  await passwords.fill("evening light");
  await passwords.press("Enter");
  await expect(page.getByRole("dialog").getByText("Ada")).toBeVisible();
  await main.getByRole("link", { name: /^First snow/ }).tap();
  await expect(page.getByText("It began on the bridge.")).toBeVisible();
});
