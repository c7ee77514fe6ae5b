import { readFile } from "node:fs/promises";
import { strToU8, zipSync } from "fflate";
import type { FileChooser, Page } from "playwright/test";
import { writeMadeUpChat } from "../../scripts/madeUpChat.mjs";
import { expect, openJournal, test } from "./journey";

const safe = (page: Page) => page.getByRole("heading", { name: "Safe", exact: true });
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const title = (page: Page) => page.getByPlaceholder("Title...");
const text = (page: Page) => page.getByPlaceholder(/^Write or type/);
const lockScreen = (page: Page) => page.locator('input[type="password"]');

async function openSafe(page: Page) {
  await page.evaluate(() => {
    localStorage.setItem("quillaby_safe_tour_completed", "true");
    location.hash = "/safe";
  });
  await expect(safe(page)).toBeVisible();
}

async function attach(page: Page, files: Parameters<FileChooser["setFiles"]>[0]) {
  const choosing = page.waitForEvent("filechooser");
  await button(page, "Attach").click();
  await (await choosing).setFiles(files);
}

for (const size of ["phone", "desktop"]) {
  test(`from the home page into the Safe and back, on a ${size}`, async ({ page }) => {
    if (size === "phone") await page.setViewportSize({ width: 390, height: 844 });
    await openJournal(page, "/");
    const home = page.locator('[data-tour="calendar-container"]');
    const waysIn = [page.locator(".safe-teaser"), button(page, "Open Safe")];
    const unfold = button(page, "Expand");
    for (const way of waysIn) {
      // The phone's bar folds up again while a slow machine looks for its buttons, and a press that
      // took too long may have led there all the same.
      const enter = () =>
        expect(async () => {
          if (await safe(page).isVisible()) return;
          if (await unfold.isVisible()) await unfold.click({ timeout: 2000 });
          await way.click({ timeout: 2000 });
          await expect(safe(page)).toBeVisible();
        }).toPass();
      await expect(home).toBeVisible();
      await enter();
      await button(page, "Close").click();
      await expect(home).toBeVisible();

      await enter();
      await page.goBack();
      await expect(home).toBeVisible();
      await page.goForward();
      await expect(safe(page)).toBeVisible();
      await page.goBack();
    }
    // The router leads through the journal again.
    await page.evaluate(() => (location.hash = "/feed"));
    await expect(home).toBeHidden();
  });
}

test("a note being typed outlasts the automatic logout, and the way back", async ({ page }) => {
  await page.clock.install();
  await openJournal(page, "/");
  await page.evaluate(async () => {
    const settings = { ...(await window.api.settings.get()), autoLogoutEnabled: true, autoLogoutMinutes: 1 };
    window.dispatchEvent(new CustomEvent("settings:updated", { detail: settings }));
  });
  await openSafe(page);
  await button(page, "New Note").click();
  await title(page).fill("Where the key is");
  await text(page).fill("Under the third stone");
  await page.clock.runFor(70_000);
  await expect(lockScreen(page).first()).toBeVisible();
  await expect(text(page)).toBeHidden();
  // Who saves the locked page as a file finds what is merely hidden.
  expect(await page.content()).not.toContain("Where the key is");
  await page.clock.resume();
  await openJournal(page);
  await expect(text(page)).toHaveValue("Under the third stone");

  // Nobody can be asked by the browser's own button: there the note is saved.
  await page.goBack();
  await expect(safe(page)).toBeHidden();
  await openSafe(page);
  await button(page, /^Where the key is/).click();
  await expect(page.getByText("Under the third stone")).toBeVisible();
});

test("the tab isn't closed unasked over a note that is still being saved after its writer has left", async ({
  page,
}) => {
  await openJournal(page, "/");
  await openSafe(page);
  await page.evaluate(() => {
    const { safe } = window.api;
    const { createNote } = safe;
    const finished = new Promise((resolve) => window.addEventListener("finish", resolve));
    safe.createNote = async (...note) => {
      await finished;
      return createNote(...note);
    };
  });
  await button(page, "New Note").click();
  await text(page).fill("With six films");
  await page.goBack();
  await expect(safe(page)).toBeHidden();
  const asking = page.waitForEvent("dialog");
  await page.close({ runBeforeUnload: true });
  await (await asking).dismiss();

  // Whoever comes back meanwhile finds the note as soon as it is there.
  await openSafe(page);
  await expect(page.getByText("No notes yet")).toBeVisible();
  await page.evaluate(() => window.dispatchEvent(new Event("finish")));
  await expect(page.getByText("1 notes")).toBeVisible();
  await page.close({ runBeforeUnload: true });
  await expect.poll(() => page.isClosed()).toBe(true);
});

test("the files of a note come out again as they went in", async ({ page }) => {
  await openJournal(page, "/");
  await openSafe(page);
  await button(page, "New Note").click();
  await title(page).fill("Passport");
  await text(page).fill("Valid until spring");
  const picture = "R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7";
  const files = [
    { name: "Zoë's #1.pdf", mimeType: "application/pdf", buffer: Buffer.from("%PDF-1.4 \u00e9") },
    { name: "scan.gif", mimeType: "image/gif", buffer: Buffer.from(picture, "base64") },
  ];
  await attach(page, files);
  await button(page, "Create").click();
  await button(page, /^Passport/).click();
  await page.getByRole("article").getByRole("button", { name: "Edit" }).click();
  for (const { name, buffer } of files) {
    const coming = page.waitForEvent("download");
    await button(page, name).click();
    // A picture is shown first.
    if (name === "scan.gif") await page.getByRole("dialog", { name: "Preview" }).getByLabel("Save").click();
    const file = await coming;
    expect(file.suggestedFilename()).toBe(name);
    expect(await readFile(await file.path())).toEqual(buffer);
  }
});

test("an exported chat is kept with its pictures, and a save can be called off", async ({ page }, info) => {
  const archive = info.outputPath("WhatsApp Chat - Lena.zip");
  writeMadeUpChat(archive, { pictures: 12, messages: 3000, pictureBytes: 150_000 });
  await openJournal(page, "/");
  await openSafe(page);
  await button(page, "New Note").click();
  await title(page).fill("Lena");
  await text(page).fill("All our years");
  await attach(page, archive);
  await expect(page.getByText("Images (12)")).toBeVisible();
  await button(page, "Cancel").last().click();
  await expect(page.getByText("12 Images")).toBeHidden();
  await attach(page, archive);
  await button(page, "Import").click();
  await expect(page.getByText("12 Images,0 Audios,0 Videos")).toBeVisible();
  // A further chat that was chosen by mistake goes again.
  const mistaken = zipSync({ "_chat.txt": strToU8("01.01.24, 10:00 - Mia: Hey!") });
  const name = "WhatsApp Chat - Mia.zip";
  await attach(page, { name, mimeType: "application/zip", buffer: Buffer.from(mistaken) });
  await button(page, "Import").click();
  await button(page, "Remove: WhatsApp Chat - Mia").click();
  await expect(page.getByText("12 Images,0 Audios,0 Videos")).toBeVisible();

  await button(page, "Create").click();
  await button(page, "Cancel").last().click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  expect(await page.evaluate(() => window.api.safe.getAllNotes())).toEqual([]);
  await expect(text(page)).toHaveValue("All our years");
  await button(page, "Create").click();
  await expect(page.getByText("1 notes")).toBeVisible();

  await page.reload();
  await openJournal(page);
  await openSafe(page);
  await button(page, /^Lena/).click();
  await button(page, /^WhatsApp Chat/).click();
  await expect(page.getByRole("img", { name: "WhatsApp Media" }).first()).toBeVisible();
  const log = page.getByRole("log");
  // Of three thousand bubbles only those near the view are there.
  expect(await log.locator("[data-index]").count()).toBeLessThan(40);
  await log.evaluate((scroller) => scroller.scrollTo(0, scroller.scrollHeight));
  await expect(log.locator('[data-index="2999"]')).toBeVisible();
  await button(page, "Swap sides").click();
  await button(page, "Close").last().click();
  await button(page, /^WhatsApp Chat/).click();
  await expect(button(page, "Swap sides")).toHaveAttribute("aria-pressed", "true");
});

test("names and texts of a stranger's chat run nothing and write nowhere", async ({ page }) => {
  const evil = "<img src=x onerror=window.hacked=1>";
  const picture = "../../store/settings.json\u0000<svg onload=window.hacked=1>.png";
  const archive = zipSync({
    "../../_chat.txt": strToU8(
      [
        `01.01.24, 10:00 - ${evil}: ${evil}<script>window.hacked=1</script>`,
        `01.01.24, 10:01 - javascript\u202ealert: ${picture.split("/").at(-1)} (file attached)`,
        `01.01.24, 10:02 - ${evil}: page.html (file attached)`,
      ].join("\n"),
    ),
    [picture]: strToU8("<svg xmlns='http://www.w3.org/2000/svg' onload='window.hacked=1'/>"),
    "page.html": strToU8("<script>window.hacked=1</script>"),
    ["__proto__"]: strToU8("x"),
  });
  await openJournal(page, "/");
  await openSafe(page);
  const stored = () => page.evaluate(() => window.api.settings.get());
  const before = await stored();
  await button(page, "New Note").click();
  await title(page).fill(evil);
  await text(page).fill(evil);
  const name = `WhatsApp ${evil.replaceAll("/", "")}.zip`;
  await attach(page, { name, mimeType: "application/zip", buffer: Buffer.from(archive) });
  await button(page, "Import").click();
  await button(page, "Create").click();
  await button(page, new RegExp("^<img src=x")).click();
  await button(page, /^WhatsApp Chat/).click();
  await expect(page.getByRole("log").getByText("<script>window.hacked=1</script>")).toBeVisible();
  await expect(page.getByRole("log").getByText("01.01.24, 10:02")).toBeVisible();
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
  expect(await stored()).toEqual(before);
});
