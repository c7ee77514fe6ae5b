/**
 * npm run bench: how fast Quillaby is with made-up journals of 500 and 5,000 entries.
 * It prints figures and fails nothing. `npm run bench photos` measures only the journal with photos in its
 * texts; `npm run bench backup` and `npm run bench safe` take minutes, and run only when they are asked for.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { benchAvatars } from "./benchAvatars.mjs";
import { benchBackup } from "./benchBackup.mjs";
import { benchPhotos, FEED_MEASUREMENTS } from "./benchFeed.mjs";
import { WRITING_MEASUREMENTS } from "./benchWriting.mjs";
import { benchSafe } from "./benchSafe.mjs";
import { withBrowser } from "./browser.mjs";
import { MADE_UP_PHOTO, storeEntries } from "./madeUpJournal.mjs";
import { openJournal } from "./openJournal.mjs";
import { root } from "./project.mjs";

const kB = (bytes) => `${(bytes / 1000).toFixed(1)} kB`;
const ms = (time) => `${time.toFixed(0)} ms`;

/** A made-up journal: entries back from today, with moods, tags and text. */
function madeUpJournal(count) {
  const words = "evening snow lamp soup call walk train garden letter friend window quiet morning song".split(
    " ",
  );
  const moods = ["happy", "excited", "grateful", "calm", "neutral", "tired", "sad", "angry", "anxious"];
  const text = (length, seed) =>
    Array.from({ length }, (_, i) => words[(seed * 7 + i * (seed % 5) + i) % words.length]).join(" ");
  return Array.from({ length: count }, (_, i) => {
    const time = new Date(Date.now() - i * 20 * 3_600_000).toISOString();
    return {
      id: `made-up-${i}`,
      title: text(4, i),
      content: `<p>${text(120, i)}</p>`,
      mood: moods[i % moods.length],
      tags: [words[i % words.length]],
      createdAt: time,
      updatedAt: time,
    };
  });
}

/** As somebody who pastes pictures writes: most evenings have a photo of 120 kB in their text. */
const withPhotos = (entries) =>
  entries.map((entry, i) => {
    if (i % 10 >= 7) return entry;
    return {
      ...entry,
      content: `${entry.content}<p><img src='data:image/jpeg;base64,${MADE_UP_PHOTO}'></p>`,
    };
  });

/** Compressed size of the scripts that the first page loads. */
function firstPageSize() {
  const pages = join(root, "dist", "app");
  const html = readFileSync(join(pages, "index.html"), "utf8");
  const scripts = [...html.matchAll(/(?:src|href)="\/([^"]+\.js)"/g)].map(([, file]) => file);
  return scripts.reduce((total, file) => total + gzipSync(readFileSync(join(pages, file))).length, 0);
}

/** The same journal without and with photos in its texts: saving and unlocking take at most twice as long. */
async function benchPhotosInTexts(browser, address) {
  const journal = madeUpJournal(1000);
  for (const [name, entries] of [
    ["1000 entries without photos", journal],
    ["1000 entries, 700 photos in their texts", withPhotos(journal)],
  ]) {
    const context = await browser.newContext({ locale: "en-GB" });
    const page = await context.newPage();
    await openJournal(page, address);
    await storeEntries(page, entries);
    await page.reload();
    console.log(`\n${name}`);
    // The first save brings the pictures to their place, once.
    for (const [measured, measure] of [
      ["first save of all", MEASUREMENTS["save an entry"]],
      ["unlock to home", fastestAfterReload(MEASUREMENTS["unlock to home"])],
      ["save an entry", fastest(MEASUREMENTS["save an entry"])],
    ]) {
      console.log(`  ${measured.padEnd(24)} ${ms(await measure(page))}`);
    }
    await context.close();
  }
}

const fastest =
  (measure, prepare = async () => undefined) =>
  async (page) => {
    let best = Infinity;
    for (let i = 0; i < 3; i++) {
      await prepare(page);
      best = Math.min(best, await measure(page));
    }
    return best;
  };
const fastestAfterReload = (measure) => fastest(measure, (page) => page.reload());

/** Each measurement gets a page with a filled journal and answers milliseconds. */
const MEASUREMENTS = {
  "start to lock screen": async (page) => {
    const started = performance.now();
    await page.reload({ waitUntil: "commit" });
    await page.locator('input[type="password"]').waitFor();
    return performance.now() - started;
  },
  /** From the right password to a page that is drawn and free to answer. The entries are read while one types. */
  "unlock to home": async (page) => {
    await page.locator('input[type="password"]').first().waitFor();
    await page.evaluate(() => window.api.db.getAllEntries());
    const measured = page.evaluate(
      () =>
        new Promise((resolve) => {
          const look = (started) => {
            const isThere = document.querySelector('[data-tour="calendar-container"]') !== null;
            if (isThere) setTimeout(() => resolve(performance.now() - started));
            else requestAnimationFrame(() => look(started));
          };
          window.addEventListener("database-unlocked", () => look(performance.now()), { once: true });
        }),
    );
    await openJournal(page);
    return measured;
  },
  "read all entries": (page) =>
    page.evaluate(async () => {
      const started = performance.now();
      await window.api.db.getAllEntries();
      return performance.now() - started;
    }),
  "save an entry": (page) =>
    page.evaluate(async () => {
      const started = performance.now();
      await window.api.db.updateEntry("made-up-1", { title: "changed" });
      return performance.now() - started;
    }),
  ...FEED_MEASUREMENTS,
  ...WRITING_MEASUREMENTS,
};

/** What somebody waits for most often, three times each: the fastest counts. */
const SLOWED = {
  "unlock to home": fastestAfterReload(MEASUREMENTS["unlock to home"]),
  "first feed": fastest(MEASUREMENTS["feed: open the list"], async (page) => {
    await page.reload();
    await openJournal(page);
  }),
  "scroll the list": fastest(MEASUREMENTS["feed: scroll the list"]),
  "search: first letter": fastest(MEASUREMENTS["search: first letter"]),
};

await withBrowser(async ({ browser, address }) => {
  if (process.argv[2] === "backup") return benchBackup(address);
  if (process.argv[2] === "safe") return benchSafe(address);
  console.log(`lock screen's scripts, compressed: ${kB(firstPageSize())}`);
  const all = readdirSync(join(root, "dist", "app", "assets")).filter((file) => file.endsWith(".js"));
  console.log(`scripts in all: ${all.length}`);
  if (process.argv[2] === "photos") return benchPhotosInTexts(browser, address);
  for (const count of [500, 5000]) {
    const context = await browser.newContext({ locale: "en-GB" });
    const page = await context.newPage();
    await openJournal(page, address);
    await storeEntries(page, madeUpJournal(count));
    await page.reload();
    console.log(`\n${count} entries`);
    for (const [name, measure] of Object.entries(MEASUREMENTS)) {
      console.log(`  ${name.padEnd(24)} ${ms(await measure(page))}`);
    }
    if (count === 5000) {
      console.log("  with the processor slowed four times, as on a cheap phone");
      // The last measurement stayed on an entry.
      await page.goto(`${address}/#/`);
      const processor = await context.newCDPSession(page);
      await processor.send("Emulation.setCPUThrottlingRate", { rate: 4 });
      for (const [name, measure] of Object.entries(SLOWED)) {
        console.log(`    ${name.padEnd(22)} ${ms(await measure(page))}`);
      }
    }
    if (count === 500) {
      const { first, again } = await benchPhotos(page);
      console.log(`  ${"scroll 300 photos".padEnd(24)} ${ms(first)}, a second time ${ms(again)}`);
    }
    await context.close();
  }
  await benchPhotosInTexts(browser, address);
  console.log(`\nscroll thirty avatars, slowed: ${(await benchAvatars(browser)).toFixed(0)} frames a second`);
});
