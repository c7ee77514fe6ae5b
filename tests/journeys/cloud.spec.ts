import type { BrowserContext, Page } from "playwright/test";
import { createICloudDrive } from "../fakes/icloudDrive";
import { expect, openJournal, test } from "./journey";

const PASSWORD = "evening light";

/** One of somebody's computers; all of them share the iCloud folder. */
async function startComputer(
  context: BrowserContext,
  hostScript: string,
  { icloudDrive }: ReturnType<typeof createICloudDrive>,
): Promise<Page> {
  await context.exposeFunction("callICloud", (name: keyof typeof icloudDrive, file: never) =>
    icloudDrive[name](file),
  );
  await context.addInitScript({ content: hostScript });
  await context.addInitScript(() => localStorage.setItem("quillaby_tour_completed", "true"));
  const page = await context.newPage();
  await openJournal(page, "/");
  return page;
}

async function openPanel(page: Page) {
  await page.evaluate(() => (location.hash = "/settings"));
  await page.getByRole("button", { name: /^iCloud/ }).click();
  const panel = page.getByRole("region", { name: "iCloud" });
  await expect(panel.getByText("iCloud available")).toBeVisible();
  return panel;
}

async function givePassword(page: Page, password: string) {
  await page.getByLabel("Your app password", { exact: true }).fill(password);
  await page.getByRole("button", { name: "Confirm" }).click();
}

const titles = (page: Page) =>
  page.evaluate(async () => (await window.api.db.getAllEntries()).map(({ title }) => title).sort());
const write = (page: Page, title: string) =>
  page.evaluate((text) => window.api.db.createEntry({ title: text }), title);

test("a backup in iCloud brings the journal back, also with the password of its time", async ({
  context,
  desktopHostScript,
}) => {
  test.slow();
  const page = await startComputer(context, desktopHostScript, createICloudDrive());
  await write(page, "First snow");
  const panel = await openPanel(page);
  await expect(panel.getByText("No backups yet")).toBeVisible();
  await panel.getByRole("button", { name: "Upload now" }).click();
  await givePassword(page, PASSWORD);
  await expect(panel.getByRole("listitem")).toHaveCount(1);
  await expect(panel.getByText("Success!")).toBeVisible();

  await page.evaluate(async (old) => {
    await window.api.security.changePassword(old, "first snow");
    await window.api.db.wipeAllEntries();
  }, PASSWORD);
  await panel.getByRole("button", { name: /^Restore/ }).click();
  await page.getByRole("button", { name: "Restore", exact: true }).click();
  await givePassword(page, "first snow");
  await expect(page.getByRole("dialog", { name: "Enter backup password" })).toBeVisible();
  const loadedAnew = page.waitForEvent("load");
  await givePassword(page, PASSWORD);
  await loadedAnew;
  expect(await titles(page)).toEqual(["First snow"]);
  // The lock is this computer's own.
  expect(await page.evaluate(() => window.api.security.verifyPassword("first snow"))).toBe(true);
});
