import type { Browser, BrowserContext, Locator, Page } from "playwright/test";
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

const startAnother = async (
  browser: Browser,
  address: string,
  ...host: [string, ReturnType<typeof createICloudDrive>]
) => startComputer(await browser.newContext({ baseURL: address, locale: "en-GB" }), ...host);

async function openPanel(page: Page) {
  await page.evaluate(() => (location.hash = "/settings"));
  await page.getByRole("button", { name: /^iCloud/ }).click();
  const panel = page.getByRole("region", { name: "iCloud" });
  await expect(panel.getByText("iCloud available")).toBeVisible();
  return panel;
}

async function givePassword(page: Page, password: string) {
  const field = page.getByLabel("Your app password", { exact: true });
  await field.fill(password);
  // A second press at the same place so soon counts as half of a double one.
  await field.press("Enter");
}

async function syncNow(panel: Locator) {
  const button = panel.getByRole("button", { name: "Sync now" });
  await button.click();
  await expect(button).toBeEnabled();
}

const titles = (page: Page) =>
  page.evaluate(async () => (await window.api.db.getAllEntries()).map(({ title }) => title).sort());
const write = (page: Page, title: string) =>
  page.evaluate((text) => window.api.db.createEntry({ title: text }), title);

test("a second computer joins the sync with the same password, and only with that", async ({
  context,
  browser,
  address,
  desktopHostScript,
}) => {
  test.slow();
  const cloud = createICloudDrive();
  const desk = await startComputer(context, desktopHostScript, cloud);
  await write(desk, "First snow");
  const panel = await openPanel(desk);
  const sync = panel.getByRole("switch", { name: "Active sync" });
  await sync.click();
  await givePassword(desk, "wrong");
  await expect(desk.getByText("Wrong password")).toBeVisible();
  await givePassword(desk, PASSWORD);
  await expect(panel.getByText("Success!")).toBeVisible();
  await expect(sync).toBeChecked();
  await expect(panel.getByText(/^Last sync: .*\d/).first()).toBeVisible();

  const stranger = await startAnother(browser, address, desktopHostScript, cloud);
  await stranger.evaluate((old) => window.api.security.changePassword(old, "first snow"), PASSWORD);
  const strangersPanel = await openPanel(stranger);
  await strangersPanel.getByRole("switch").click();
  await givePassword(stranger, "first snow");
  await expect(strangersPanel.getByText(/Sync was set up with a different app password/)).toBeVisible();
  await expect(strangersPanel.getByRole("switch")).not.toBeChecked();
  // The way in that the panel tells, for whoever has changed the password since.
  await expect(strangersPanel.getByText(/Sync still needs the earlier one/)).toBeVisible();
  await stranger.evaluate((old) => window.api.security.changePassword("first snow", old), PASSWORD);
  await strangersPanel.getByRole("switch").click();
  await givePassword(stranger, PASSWORD);
  await expect(strangersPanel.getByRole("switch")).toBeChecked();
  await stranger.evaluate((old) => window.api.security.changePassword(old, "first snow"), PASSWORD);
  await write(desk, "Second snow");
  await syncNow(panel);
  await strangersPanel.getByRole("button", { name: "Sync now" }).click();
  await expect.poll(() => titles(stranger)).toEqual(["First snow", "Second snow"]);
  // Nobody told the sync of that change. It hears of the password when that opens the journal.
  await stranger.reload();
  await stranger.locator('input[type="password"]').fill("first snow");
  await stranger.locator('input[type="password"]').press("Enter");
  await expect
    .poll(async () => {
      const { data = "" } = await cloud.icloudDrive.syncRead({ name: "meta.json" });
      return atob(data);
    })
    .toContain('"keys"');
  await stranger.context().close();

  const laptop = await startAnother(browser, address, desktopHostScript, cloud);
  await laptop.evaluate((old) => window.api.security.changePassword(old, "first snow"), PASSWORD);
  await write(laptop, "On the train");
  const laptopsPanel = await openPanel(laptop);
  await laptopsPanel.getByRole("switch").click();
  await givePassword(laptop, "first snow");
  await expect.poll(() => titles(laptop)).toEqual(["First snow", "On the train", "Second snow"]);
  await expect(laptopsPanel.getByRole("button", { name: "Sync now" })).toBeEnabled();
  await panel.getByRole("button", { name: "Sync now" }).click();
  await expect.poll(() => titles(desk)).toEqual(["First snow", "On the train", "Second snow"]);

  // As on a computer that was set up from this one's backup: the key stays behind, and iCloud's files come later.
  await desk.evaluate(() => indexedDB.deleteDatabase("quillaby-credentials"));
  await write(laptop, "At home again");
  await syncNow(laptopsPanel);
  const { syncList, syncRead } = cloud.icloudDrive;
  cloud.icloudDrive.syncList = async () => ({ ok: true, files: [] });
  cloud.icloudDrive.syncRead = async () => ({ ok: false });
  await desk.reload();
  await openJournal(desk);
  const reopened = await openPanel(desk);
  await expect(reopened.getByText(/iCloud is not ready yet — see the hint above/)).toBeVisible();
  await expect(reopened.getByText(/iCloud is still loading the sync's files/)).toBeVisible();
  Object.assign(cloud.icloudDrive, { syncList, syncRead });
  await syncNow(reopened);
  await expect.poll(() => titles(desk)).toContain("At home again");
  await expect(reopened.getByText(/iCloud is still loading/)).toHaveCount(0);
  await expect(reopened.getByRole("switch")).toBeChecked();
  await reopened.getByRole("switch").click();
  await expect(reopened.getByRole("switch")).not.toBeChecked();
  await expect(reopened.getByRole("button", { name: "Sync now" })).toHaveCount(0);
  await laptop.context().close();
});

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

  // Deleted by mistake, and the sync has carried it on.
  await panel.getByRole("switch").click();
  await givePassword(page, PASSWORD);
  await expect(panel.getByRole("switch")).toBeChecked();
  await page.evaluate(async (old) => {
    const [entry] = await window.api.db.getAllEntries();
    await window.api.db.deleteEntry(entry!.id);
    await window.api.security.changePassword(old, "first snow");
  }, PASSWORD);
  await syncNow(panel);
  await panel.getByRole("button", { name: /^Restore/ }).click();
  await page.getByRole("button", { name: "Restore", exact: true }).click();
  await givePassword(page, "first snow");
  await expect(page.getByRole("dialog", { name: "Enter backup password" })).toBeVisible();
  const loadedAnew = page.waitForEvent("load");
  await givePassword(page, PASSWORD);
  await loadedAnew;
  // The lock is this computer's own.
  const isLockOwn = (old: string) => window.api.security.changePassword("first snow", old);
  expect(await page.evaluate(isLockOwn, PASSWORD)).toBe(true);
  await openJournal(page);
  await syncNow(await openPanel(page));
  expect(await titles(page)).toEqual(["First snow"]);
});
