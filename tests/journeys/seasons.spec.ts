import type { Browser, Page } from "playwright/test";
import { expect, openJournal, test } from "./journey";

const ADA = { username: "ada", email: "ada@example.org", password: "a quiet evening" };

/** A device on which somebody has signed in before the journal is opened. */
async function openDevice(browser: Browser, address: string, enter: "register" | "login"): Promise<Page> {
  const page = await (await browser.newContext({ locale: "en-GB" })).newPage();
  await page.goto(address);
  await page.evaluate(([how, account]) => window.api.userAccount[how](account), [enter, ADA] as const);
  await page.evaluate(() => {
    localStorage.setItem("quillaby_tour_completed", "true");
    localStorage.setItem("quillaby_beta_tester", "false");
  });
  await openJournal(page, `${address}/?${enter}#/`);
  return page;
}

const tier = (page: Page, name: RegExp) => page.getByRole("button", { name });
const points = (page: Page) => page.evaluate(async () => (await window.api.level.getUserLevel()).totalXP);

test("somebody joins the season, writes, climbs and is paid once, on every device", async ({
  browser,
  address,
}) => {
  const phone = await openDevice(browser, address, "register");
  await phone.getByRole("dialog").getByRole("button", { name: "Yes, count me in!" }).click();
  await expect(phone.getByText("250 XP to Tier 1")).toBeVisible();

  await phone
    .getByRole("link", { name: "New Entry" })
    .or(phone.getByRole("button", { name: "New Entry" }))
    .first()
    .click();
  await phone.locator("main [contenteditable=true]").fill("snow ".repeat(90));
  await phone.getByRole("button", { name: "Save", exact: true }).click();
  await phone.evaluate(() => (location.hash = "#/"));
  const claims: string[] = [];
  phone.on("request", (request) => {
    if (request.url().endsWith("/seasons/claim-reward")) claims.push(request.url());
  });
  await tier(phone, /^Tier 1: \+20/).dblclick();
  await expect(phone.getByRole("status").filter({ hasText: "Reward Claimed!" })).toContainText("+20");
  await expect(tier(phone, /^Tier 1: Claimed/)).toBeDisabled();
  expect(claims).toHaveLength(1);

  const tablet = await openDevice(browser, address, "login");
  await expect(tier(tablet, /^Tier 1: Claimed/)).toBeVisible();
  expect(await tablet.getByRole("region").filter({ hasText: "days left" }).textContent()).toBe(
    await phone.getByRole("region").filter({ hasText: "days left" }).textContent(),
  );

  // The service pays, and its answer gets lost: the reward comes all the same, and once.
  await tablet.evaluate(async () => {
    const user_id = (await window.api.userAccount.getLocalSession())?.user?.id;
    const body = JSON.stringify({ user_id, xp_amount: 400 });
    const headers = { "Content-Type": "application/json" };
    await fetch("/seasons/add-xp", { method: "POST", headers, body });
    window.dispatchEvent(new CustomEvent("season-tier-up"));
  });
  // A while after its start a device brings its points up to the account's.
  const before = await points(phone);
  await expect.poll(() => points(tablet)).toBe(before);
  await tablet.route(
    "**/seasons/claim-reward",
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await tier(tablet, /^Tier 2: \+100 XP/).click();
  await expect(tier(tablet, /^Tier 2: Claimed/)).toBeVisible();
  await expect.poll(() => points(tablet)).toBe(before + 100);
  await openJournal(tablet, `${address}/?again#/`);
  await expect(tier(tablet, /^Tier 2: Claimed/)).toBeVisible();
  expect(await points(tablet)).toBe(before + 100);
});
