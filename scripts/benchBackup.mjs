import { spawnSync } from "node:child_process";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const PHOTOS = Number(process.env.PHOTOS ?? 300);
const PHOTO_BYTES = 3_000_000;
const PASSWORD = "bench";

/** How long `work` takes, and the most memory that the browser holds meanwhile, where `ps` can tell. */
async function measure(page, work) {
  const browser = await page.context().browser().newBrowserCDPSession();
  const { processInfo } = await browser.send("SystemInfo.getProcessInfo");
  const isPage = new Map(processInfo.map(({ id, type }) => [id, type === "renderer"]));
  const peak = { page: 0, browser: 0 };
  const timer = setInterval(() => {
    const { stdout } = spawnSync("ps", ["-o", "pid=,rss=", "-p", [...isPage.keys()].join()]);
    let all = 0;
    for (const line of String(stdout ?? "")
      .trim()
      .split("\n")) {
      const [pid, kilobytes = 0] = line.trim().split(/\s+/).map(Number);
      all += kilobytes / 1000;
      if (isPage.get(pid)) peak.page = Math.max(peak.page, kilobytes / 1000);
    }
    peak.browser = Math.max(peak.browser, all);
  }, 200);
  const started = performance.now();
  const answer = await work();
  const seconds = (performance.now() - started) / 1000;
  clearInterval(timer);
  await browser.detach();
  if (!answer.success) throw new Error(`It failed: ${answer.error}`);
  const memory = `${peak.page.toFixed()} MB in the page, ${peak.browser.toFixed()} MB in the whole browser`;
  return `${seconds.toFixed(1)} s, at most ${memory}`;
}

/** Exports a journal full of photos from one phone and restores it on another. */
export async function benchBackup(address) {
  console.log(`\nbackup of ${PHOTOS} photos of ${PHOTO_BYTES / 1e6} MB, on a phone`);
  const { chromium, devices } = await import("playwright");
  const { defaultBrowserType: _, ...phone } = devices["Pixel 7"];
  const folders = [];
  const contexts = [];
  // Profiles on the disk, as on a phone: a browser without one keeps its files in memory.
  const openPhone = async () => {
    folders.push(mkdtempSync(join(tmpdir(), "quillaby-phone-")));
    const executablePath = process.env.QUILLABY_CHROMIUM;
    const context = await chromium.launchPersistentContext(folders.at(-1), { ...phone, executablePath });
    contexts.push(context);
    context.setDefaultTimeout(0);
    const [page] = context.pages();
    await page.goto(address);
    return page;
  };
  try {
    await moveJournal(openPhone);
  } finally {
    await Promise.all(contexts.map((context) => context.close()));
    for (const folder of folders) rmSync(folder, { recursive: true, force: true });
  }
}

async function moveJournal(openPhone) {
  const first = await openPhone();
  await first.evaluate(
    async ([count, size]) => {
      const photo = new Uint8Array(size);
      for (let at = 0; at < size; at += 60_000) crypto.getRandomValues(photo.subarray(at, at + 60_000));
      for (let i = 0; i < count; i++) {
        photo[0] = i;
        const { path } = await window.api.files.save("image.jpg", photo, "image/jpeg");
        const media = [{ type: "image", path, name: "image.jpg", mime: "image/jpeg" }];
        await window.api.db.createEntry({ title: `Photo ${i}`, media });
      }
    },
    [PHOTOS, PHOTO_BYTES],
  );
  // A new page, so that the filling doesn't count.
  await first.reload();

  const downloading = first.waitForEvent("download");
  const exported = await measure(first, () =>
    first.evaluate((password) => window.api.backup.createWithPassword("bench", password), PASSWORD),
  );
  console.log(`  export   ${exported}`);
  const file = await (await downloading).path();

  const second = await openPhone();
  const choosing = second.waitForEvent("filechooser");
  const chosen = second.evaluate(() => window.api.backup.import());
  await (await choosing).setFiles(file);
  const { filePath } = await chosen;
  const restored = await measure(second, () =>
    second.evaluate(
      ([path, password]) => window.api.backup.restoreWithPassword(path, password),
      [filePath, PASSWORD],
    ),
  );
  console.log(`  restore  ${restored}`);
  const readable = await second.evaluate(async () => {
    let count = 0;
    for (const { media } of await window.api.db.getAllEntries()) {
      if ((await window.api.files.read(media[0].path)).length === 4_000_000) count++;
    }
    return count;
  });
  console.log(`  ${readable} of ${PHOTOS} photos came over`);
}
