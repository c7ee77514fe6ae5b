import type { Browser, Page } from "playwright/test";
import { expect, openJournal, test } from "./journey";

const CLEO = { username: "cleo", email: "cleo@example.org", password: "a quiet evening" };

async function openDevice(browser: Browser, address: string, enter: "register" | "login"): Promise<Page> {
  const page = await (await browser.newContext({ locale: "en-GB" })).newPage();
  await page.goto(address);
  await page.evaluate(([how, account]) => window.api.userAccount[how](account), [enter, CLEO] as const);
  await page.evaluate(() => {
    localStorage.setItem("quillaby_tour_completed", "true");
    localStorage.setItem("quillaby_beta_tester", "false");
  });
  await openJournal(page, `${address}/?${enter}#/`);
  await page.getByRole("button", { name: "No, thanks" }).click();
  return page;
}

/** Finds the scarf where the avatar is made, and puts it on. */
async function wearScarf(page: Page) {
  await page.evaluate(() => (location.hash = "/profile"));
  await page.getByRole("heading", { level: 1 }).waitFor();
  await expect
    .poll(async () => {
      await page.evaluate(() => window.dispatchEvent(new CustomEvent("openAvatarAccessories")));
      return page.getByRole("dialog").count();
    })
    .toBeGreaterThan(0);
  await page.getByRole("checkbox", { name: /Red Scarf/ }).check();
  await page.getByRole("button", { name: "Save Avatar" }).click();
  const look = () => page.evaluate(async () => (await window.api.db.getAvatarConfig()) ?? "");
  await expect.poll(look).toContain('"redScarf":true');
}

test("an evening's writing buys a scarf: once, to be worn on every device", async ({ browser, address }) => {
  const phone = await openDevice(browser, address, "register");
  // The service counts the entry only when the quests are open already.
  let count: () => void = () => undefined;
  const isCounted = new Promise<void>((resolve) => (count = resolve));
  await phone.route("**/quests/track", (route) => isCounted.then(() => route.continue()));
  await phone.evaluate(() => (location.hash = "/journal"));
  await phone.locator("main [contenteditable=true]").fill("The first snow, and a long way home.");
  await phone.getByRole("button", { name: "Save", exact: true }).click();
  await phone.evaluate(() => (location.hash = "/"));
  await phone.getByRole("button", { name: "Quests" }).click();
  await phone.getByRole("heading", { name: "One evening, one entry" }).waitFor();
  count();
  await phone.getByRole("button", { name: "Claim: One evening, one entry" }).click();
  await expect(phone.getByText("Quillets claimed!")).toBeVisible();
  await phone.keyboard.press("Escape");

  let purchases = 0;
  phone.on("request", (request) => (purchases += Number(request.url().endsWith("/shop/purchase"))));
  await phone.getByRole("button", { name: "Shop", exact: true }).click();
  const shop = phone.getByRole("dialog", { name: "Shop" });
  await shop
    .getByRole("button", { name: /^Red Scarf/ })
    .first()
    .click();
  await phone.getByRole("button", { name: "Confirm Purchase" }).dblclick();
  await expect(phone.getByText("Successfully purchased!")).toBeVisible();
  await expect(shop.getByRole("button", { name: /^Red Scarf.*Owned/ })).toBeVisible();
  expect(purchases).toBe(1);
  await phone.keyboard.press("Escape");
  await wearScarf(phone);

  const tablet = await openDevice(browser, address, "login");
  await tablet.getByRole("button", { name: "Shop", exact: true }).click();
  await expect(tablet.getByRole("button", { name: /^Red Scarf.*Owned/ })).toBeVisible();
  await tablet.keyboard.press("Escape");
  await wearScarf(tablet);
});
