import { openJournal } from "./openJournal.mjs";

/** Until the page has drawn what an action led to and is free for the next. Runs in the page. */
const MEASURE = `(act, isThere) =>
  new Promise((resolve) => {
    const started = performance.now();
    const look = () => {
      if (isThere()) setTimeout(() => resolve(performance.now() - started));
      else requestAnimationFrame(look);
    };
    act();
    requestAnimationFrame(look);
  })`;

const openFeed = async (page, view) => {
  await page.evaluate((mode) => {
    localStorage.setItem("feed_view_mode", mode);
    location.hash = "/";
  }, view);
  await page.locator('[data-tour="calendar-container"]').waitFor();
  return page.evaluate(`(${MEASURE})(
    () => document.querySelector('nav a[href="#/feed"]').click(),
    () => document.querySelector('[data-tour="feed-container"] a') !== null,
  )`);
};

/** Types one letter more, as a keyboard does. */
const typeLetter = (page, text) =>
  page.evaluate(`(${MEASURE})(
    () => {
      const field = document.querySelector('[role="dialog"] input');
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value").set.call(field, ${JSON.stringify(text)});
      field.dispatchEvent(new InputEvent("input", { bubbles: true }));
    },
    () => true,
  )`);

/** Scrolls on by a window every third frame; answers the longest wait for a frame. */
const scroll = (page, frames) =>
  page.evaluate(async (count) => {
    const feed = document.querySelector('[data-tour="feed-container"]');
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    let last = await frame();
    const waits = [];
    for (let i = 0; i < count; i++) {
      feed.scrollTop += feed.clientHeight / 12;
      const now = await frame();
      waits.push(now - last);
      last = now;
    }
    waits.sort((a, b) => b - a);
    return waits[Math.floor(count / 50)];
  }, frames);

/** Each gets a page with an open journal and answers milliseconds. */
export const FEED_MEASUREMENTS = {
  "feed: open the list": (page) => openFeed(page, "list"),
  "feed: scroll the list": (page) => scroll(page, 200),
  "feed: open the grid": (page) => openFeed(page, "compact"),
  "feed: scroll the grid": (page) => scroll(page, 200),
  "search: first letter": async (page) => {
    // Right after the unlock: nothing is read ahead yet.
    await page.reload();
    await openJournal(page);
    await page.getByRole("button", { name: "Search" }).click();
    return typeLetter(page, "s");
  },
  "search: second letter": (page) => typeLetter(page, "so"),
  "open the statistics": async (page) => {
    const open = async () => {
      await page.evaluate(() => (location.hash = "/"));
      await page.locator('[data-tour="calendar-container"]').waitFor();
      return page.evaluate(`(${MEASURE})(
        () => (location.hash = "/stats"),
        () => document.querySelector("main dl dd") !== null,
      )`);
    };
    await page.reload();
    await openJournal(page);
    // The first visit fetches the page's script, too.
    await open();
    return open();
  },
};

/** 300 days, each with a photo of its own as its cover. */
export async function benchPhotos(page) {
  await page.evaluate(async () => {
    const { db, files } = window.api;
    await db.wipeAllEntries();
    const canvas = new OffscreenCanvas(3000, 2250);
    const context = canvas.getContext("2d");
    for (let i = 0; i < 300; i++) {
      // Enough detail to make it as heavy as a photo.
      for (let spot = 0; spot < (i === 0 ? 30_000 : 100); spot++) {
        context.fillStyle = `hsl(${Math.random() * 360} 50% 50%)`;
        context.fillRect(Math.random() * 3000, Math.random() * 2250, 30, 30);
      }
      const blob = await canvas.convertToBlob({ type: "image/jpeg", quality: 0.8 });
      const { path, mime } = await files.save(
        "photo.jpg",
        new Uint8Array(await blob.arrayBuffer()),
        blob.type,
      );
      const createdAt = new Date(Date.now() - i * 86_400_000).toISOString();
      const media = [{ type: "image", path, name: "photo.jpg", mime }];
      await db.createEntry({ title: "Photo", content: "", media, coverImage: `media:${path}`, createdAt });
    }
  });
  await page.reload();
  await openJournal(page);
  await openFeed(page, "compact");
  const first = await scroll(page, 120);
  await page.evaluate(() => (document.querySelector('[data-tour="feed-container"]').scrollTop = 0));
  return { first, again: await scroll(page, 120) };
}
