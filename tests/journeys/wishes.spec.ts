import { readFile, writeFile } from "node:fs/promises";
import type { Browser } from "playwright/test";
import type { BackendTables } from "../../backend/data";
import { expect, openJournal, serveJournal, test } from "./journey";

/** A backend whose operator looks into its data, and changes them while it rests. */
async function startOperated(dataFile: string) {
  let server = await serveJournal(dataFile);
  const read = async () => JSON.parse(await readFile(dataFile, "utf8")) as BackendTables;
  return {
    address: server.address,
    read,
    operate: async (change: (tables: BackendTables) => void) => {
      await server.stop();
      const tables = await read();
      change(tables);
      await writeFile(dataFile, JSON.stringify(tables));
      server = await serveJournal(dataFile, server.port);
    },
    stop: () => server.stop(),
  };
}

const openDevice = async (browser: Browser) => (await browser.newContext()).newPage();

test("a wish of one device gets another's vote, comes true, and is rewarded once", async ({
  browser,
}, info) => {
  const backend = await startOperated(info.outputPath("backend.json"));
  const ada = await openDevice(browser);
  await ada.goto(backend.address);
  const account = { username: "ada", email: "ada@example.org", password: "a quiet evening" };
  await ada.evaluate((one) => window.api.userAccount.register(one), account);
  await openJournal(ada, `${backend.address}/#/about`);
  await ada.getByRole("button", { name: "Wishlist" }).click();
  const wishlist = ada.getByRole("dialog", { name: "Wishlist" });
  await expect(wishlist).toContainText("No open wishes yet");
  await wishlist.getByRole("button", { name: "Submit a wish" }).click();
  const feedback = ada.getByRole("dialog", { name: "Send Feedback" });
  await feedback.getByLabel("Message").fill("A calendar with the moon");
  await feedback.getByRole("button", { name: "Send Feedback" }).click();
  await expect(ada.getByRole("dialog", { name: "Thank you!" })).toBeVisible();
  await expect(wishlist.getByRole("listitem")).toContainText("by ada");

  const ben = await openDevice(browser);
  await openJournal(ben, `${backend.address}/#/about`);
  await ben.getByRole("button", { name: "Wishlist" }).click();
  await ben.getByRole("button", { name: "Vote for it: A calendar with the moon" }).click();
  await expect(ben.getByRole("dialog").getByRole("listitem")).toContainText("+1");

  await backend.operate(({ wishes: [wish] = [] }) => {
    wish!.status = "implemented";
    wish!.reward = { xp: 40, avatar: { item_type: "outfit", item_id: "moon" } };
  });
  await openJournal(ada, `${backend.address}/?again#/`);
  await expect(ada.getByRole("button", { name: "Reward available!" })).toBeVisible();
  const points = () => ada.evaluate(async () => (await window.api.level.getUserLevel()).totalXP);
  const before = await points();
  await ada.getByRole("button", { name: /^Notifications/ }).click();
  await ada.getByRole("button", { name: "Your wish was implemented!" }).click();
  await wishlist.getByRole("button", { name: /^Your wish was implemented!/ }).click();
  await wishlist.getByRole("button", { name: "Claim Reward" }).click();
  await expect(wishlist.getByRole("status")).toContainText("+40 XP");
  await expect(wishlist.getByRole("status")).toContainText(/WISH-\w+/);
  expect(await points()).toBe(before + 40);

  await openJournal(ada, `${backend.address}/?later#/about`);
  await ada.getByRole("button", { name: "Wishlist" }).click();
  await wishlist.getByRole("tab", { name: "Implemented (1)" }).click();
  await expect(wishlist.getByRole("listitem")).toContainText("A calendar with the moon");
  await expect(wishlist.getByRole("button", { name: "Your Avatar Codes: 1" })).toBeVisible();
  await expect(wishlist.getByRole("button", { name: /^Your wish was implemented!/ })).toHaveCount(0);
  await backend.stop();
});

test("a report with the log holds no secret and no word of the journal", async ({ browser }, info) => {
  const backend = await startOperated(info.outputPath("backend.json"));
  const page = await openDevice(browser);
  await page.goto(backend.address);
  const account = { username: "ada", email: "ada@example.org", password: "account-secret" };
  await page.evaluate((one) => window.api.userAccount.register(one), account);
  await openJournal(page, `${backend.address}/#/journal`);
  await page.getByRole("textbox", { name: "Title..." }).fill("Marzipan on the bridge");
  await page.locator("main [contenteditable=true]").first().fill("Grandmother hummed about Valparaiso");
  await page.getByRole("button", { name: "Save", exact: true }).click();
  await expect(page.getByRole("link", { name: /Marzipan/ })).toBeVisible();
  await page.evaluate(() => (location.hash = "/feed"));
  await page.getByRole("button", { name: "Search" }).click();
  await page.getByRole("textbox").fill("Valparaiso");
  await expect(page.getByText(/Marzipan/).last()).toBeVisible();
  // What is damaged gets into the log with the next start.
  await page.evaluate(() => {
    localStorage.setItem("quillaby_notifications_v1", "Marzipan");
    console.error("A broken value:", new Error("x"));
    void Promise.resolve().then(() => JSON.parse("Marzipan and more"));
  });

  await page.evaluate(() => (location.hash = "/about"));
  await page.getByRole("button", { name: "Send Feedback" }).click();
  const feedback = page.getByRole("dialog", { name: "Send Feedback" });
  await feedback.getByRole("button", { name: "Bug" }).click();
  await feedback.getByRole("button", { name: "Send Log" }).click();
  await expect(feedback).toContainText("Log submitted!");
  await feedback.getByLabel("Message").fill("The map stays grey");
  await feedback.getByRole("button", { name: "Send Feedback" }).click();
  await expect(page.getByRole("dialog", { name: "Thank you!" })).toBeVisible();

  const token = await page.evaluate(async () => (await window.api.userAccount.getLocalSession())?.token);
  const { logReports = [], feedback: reports = [] } = await backend.read();
  const sent = JSON.stringify([logReports, reports]);
  expect(sent).toContain("A broken value");
  expect(sent).toContain(`📋 Log Report ID: ${logReports[0]?.report_id as string}`);
  for (const secret of ["Marzipan", "Valparaiso", "Grandmother", "account-secret", "evening light", token!]) {
    expect(sent).not.toContain(secret);
  }
  await backend.stop();
});
