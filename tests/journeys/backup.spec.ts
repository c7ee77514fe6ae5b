import type { Page } from "playwright/test";
import { madeUpBytes, madeUpJournal } from "../madeUpJournal";
import { expect, openJournal, test } from "./journey";

const PASSWORD = "Käse & 🧀";

/** Fills the open journal through the bridge, as its pages do. */
async function fillJournal(page: Page) {
  const files = madeUpJournal.media.map(({ name, length }) => ({
    name,
    base64: Buffer.from(madeUpBytes(length)).toString("base64"),
  }));
  await page.evaluate(
    async ({ entries, files, storedTexts }) => {
      for (const entry of entries) await window.api.db.createEntry(entry);
      for (const { name, base64 } of files) {
        const bytes = await (await fetch(`data:;base64,${base64}`)).arrayBuffer();
        await window.api.files.saveExact(name, bytes, "");
      }
      for (const [key, text] of Object.entries(storedTexts)) localStorage.setItem(key, text);
    },
    { entries: madeUpJournal.entries, files, storedTexts: madeUpJournal.storedTexts },
  );
}

/** All that the browser keeps of the journal. */
const readJournal = (page: Page) =>
  page.evaluate(
    async ({ names, keys }) => {
      const media = names.map(async (name) => [
        name,
        await window.api.files.read(`media/${name}`).catch(() => "missing"),
      ]);
      return {
        entries: (await window.api.db.getAllEntries(true)).sort((a, b) => a.id.localeCompare(b.id)),
        media: await Promise.all(media),
        texts: keys.map((key) => [key, localStorage.getItem(key)]),
        userName: (await window.api.settings.get()).userName,
      };
    },
    {
      names: [...madeUpJournal.media.map(({ name }) => name), "old.jpg"],
      // An open journal writes what it adds to the settings and to the achievements.
      keys: Object.keys(madeUpJournal.storedTexts).filter(
        (key) => key !== "qb_settings" && key !== "unlockedAchievements",
      ),
    },
  );

async function writeBackup(page: Page): Promise<string> {
  const downloading = page.waitForEvent("download");
  const made = await page.evaluate(async (password) => {
    const chosen = await window.api.backup.export();
    const path = chosen.success ? chosen.filePath : "";
    return window.api.backup.createWithPassword(path, password, { feed_view_mode: "list" });
  }, PASSWORD);
  expect(made).toMatchObject({ success: true, metadata: { entryCount: 5 } });
  const download = await downloading;
  expect(download.suggestedFilename()).toMatch(/^quillaby-backup-\d{4}-\d\d-\d\d\.quillaby$/);
  return download.path();
}

async function chooseBackup(page: Page, path: string): Promise<string> {
  const choosing = page.waitForEvent("filechooser");
  const chosen = page.evaluate(() => window.api.backup.import());
  await (await choosing).setFiles(path);
  return ((await chosen) as { filePath: string }).filePath;
}

const restore = (page: Page, filePath: string) =>
  page.evaluate(
    ([path, password]) => window.api.backup.restoreWithPassword(path!, password!),
    [filePath, PASSWORD],
  );

async function openSecondDevice(page: Page) {
  await page.goto("/");
  await page.evaluate(async () => {
    const time = "2999-01-01T00:00:00.000Z";
    await window.api.db.createEntry({ id: "free", title: "Another life", createdAt: time, updatedAt: time });
    await window.api.files.saveExact("old.jpg", new Uint8Array([1, 2, 3]), "image/jpeg");
    await window.api.safe.createNote("Mine", "secret", "safe password");
    await window.api.settings.set({ userName: "Second" });
  });
}

test("a journal moves to another browser, and its Safe notes stay there", async ({
  page,
  browser,
  address,
}) => {
  test.slow();
  await page.goto("/");
  await fillJournal(page);
  const expected = await readJournal(page);
  const file = await writeBackup(page);

  const other = await (await browser.newContext({ baseURL: address })).newPage();
  await openSecondDevice(other);
  const chosen = await chooseBackup(other, file);
  const verify = (password: string) =>
    other.evaluate(([path, given]) => window.api.backup.verifyPassword(path!, given!), [chosen, password]);
  expect(await verify("wrong")).toEqual({ success: false, error: "Invalid password" });
  expect(await verify(PASSWORD)).toMatchObject({ success: true, metadata: { entryCount: 5, mediaCount: 4 } });

  expect(await restore(other, chosen)).toMatchObject({ success: true });
  expect(await restore(other, chosen)).toEqual({ success: false, error: "No backup file selected" });
  expect(await readJournal(other)).toEqual(expected);
  await other.evaluate(() => window.api.settings.set({ userName: "written by the old page" }));
  await other.reload();
  expect(await readJournal(other)).toEqual(expected);
  expect(await other.evaluate(() => localStorage.getItem("feed_view_mode"))).toBe("list");

  const secret = await other.evaluate(async () => {
    const [note] = await window.api.safe.getAllNotes();
    return note && [note.title, await window.api.safe.decryptNote(note, "safe password")];
  });
  expect(secret).toEqual(["Mine", "secret"]);
});

test("a new phone takes over a journal from its lock screen", async ({ page, browser, address }) => {
  await page.goto("/");
  await fillJournal(page);
  const expected = await readJournal(page);
  const file = await writeBackup(page);

  const viewport = { width: 390, height: 844 };
  const phone = await (await browser.newContext({ baseURL: address, viewport, locale: "en-GB" })).newPage();
  await phone.goto("/");
  const restoreThere = async (chosen: Parameters<Page["setInputFiles"]>[1], password: string) => {
    const choosing = phone.waitForEvent("filechooser");
    await phone.getByRole("button", { name: "Import" }).click();
    await (await choosing).setFiles(chosen);
    await phone.getByRole("dialog").getByLabel("Enter password", { exact: true }).fill(password);
    await phone.getByRole("button", { name: "Confirm" }).click();
  };
  const fromDesktop = { name: "d.quillaby", mimeType: "", buffer: Buffer.from("QUILLABY_BACKUP_V1 …") };
  await restoreThere(fromDesktop, PASSWORD);
  await expect(phone.getByText("This is a desktop backup.")).toBeVisible();
  await phone.getByRole("button", { name: "Cancel" }).click();

  await restoreThere(file, "wrong");
  await expect(phone.getByText("Invalid password")).toBeVisible();
  await phone.getByLabel("Enter password", { exact: true }).fill(PASSWORD);
  await phone.getByRole("button", { name: "Confirm" }).click();
  await expect(phone.getByText("Database imported!")).toBeVisible();
  await phone.waitForEvent("load");
  await openJournal(phone);
  expect(await readJournal(phone)).toEqual(expected);
});

test("a full browser and a closed page leave the old journal or the new one", async ({
  page,
  browser,
  address,
}) => {
  test.slow();
  await page.goto("/");
  await fillJournal(page);
  await page.evaluate(async () => {
    const film = new Uint8Array(2_000_000);
    for (let at = 0; at < film.length; at += 50_000) crypto.getRandomValues(film.subarray(at, at + 50_000));
    await window.api.files.saveExact("film.mp4", film, "video/mp4");
  });
  const expected = await readJournal(page);
  const file = await writeBackup(page);

  const full = await (await browser.newContext({ baseURL: address })).newPage();
  const session = await full.context().newCDPSession(full);
  await session.send("Storage.overrideQuotaForOrigin", { origin: address, quotaSize: 1_000_000 });
  await openSecondDevice(full);
  const before = await readJournal(full);
  expect(await restore(full, await chooseBackup(full, file))).toMatchObject({ error: "DEVICE_FULL" });
  expect(await readJournal(full)).toEqual(before);
  await full.reload();
  expect(await readJournal(full)).toEqual(before);

  const context = await browser.newContext({ baseURL: address });
  let closing = await context.newPage();
  await openSecondDevice(closing);
  for (const moment of ["extracting 20", "extracting 100"]) {
    const chosen = await chooseBackup(closing, file);
    const reached = closing.evaluate(
      (moment) =>
        new Promise<void>((resolve) => {
          window.api.events.onBackupProgress(({ phase, percent }) => {
            if (`${phase} ${percent}` === moment) resolve();
          });
        }),
      moment,
    );
    const restoring = restore(closing, chosen).catch(() => undefined);
    await reached;
    await closing.close();
    await restoring;
    closing = await context.newPage();
    await closing.goto("/");
    // A restore that had come far enough is finished at this start, which then loads the page anew.
    await expect
      .poll(async () => {
        const found = JSON.stringify(await readJournal(closing).catch(() => "reloading"));
        return [before, expected].some((whole) => JSON.stringify(whole) === found);
      })
      .toBe(true);
  }
});

test("the page lives on while a backup is encrypted", async ({ page }) => {
  await openJournal(page, "/");
  const turns = await page.evaluate(async (password) => {
    await window.api.db.createEntry({ content: "snow ".repeat(4_000_000) });
    let count = 0;
    const turnsAt: number[] = [];
    window.api.events.onBackupProgress(({ phase, percent }) => {
      if (phase === "encrypting" && percent > 0) turnsAt.push(count);
    });
    const timer = setInterval(() => count++);
    await window.api.backup.createWithPassword("long.quillaby", password);
    clearInterval(timer);
    return turnsAt;
  }, PASSWORD);
  expect(turns.length).toBeGreaterThan(1);
  expect(turns.at(-1)).toBeGreaterThan(turns[0]!);
});

test("deleting all data leaves nothing behind", async ({ page }) => {
  await page.goto("/");
  await fillJournal(page);
  await openSecondDevice(page);
  const left = await page.evaluate(async () => {
    await window.api.safe.writeAttachmentFile("encrypted", "voice.m4a");
    await window.api.safe.writeTempFile("open.txt", btoa("readable"));
    const answer = await window.api.app.deleteAllData();
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open("quillaby-files");
      request.onsuccess = () => resolve(request.result);
    });
    const keys = await new Promise((resolve) => {
      const request = database.transaction("contents").objectStore("contents").getAllKeys();
      request.onsuccess = () => resolve(request.result);
    });
    const notes = await window.api.safe.getAllNotes();
    return {
      answer,
      keys,
      notes,
      entries: await window.api.db.getAllEntries(true),
      texts: localStorage.length,
    };
  });
  expect(left).toEqual({ answer: { ok: true }, keys: [], notes: [], entries: [], texts: 0 });
});
