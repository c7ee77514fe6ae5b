/**
 * npm run look: pictures of every page, on a phone and a desktop, light and dark, into the folder "look".
 * npm run look NAME …: only the pages whose name begins so.
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { withBrowser } from "./browser.mjs";
import { openJournal } from "./openJournal.mjs";
import { root } from "./project.mjs";

/**
 * Every page: its name, its address, and what to do there before the picture is taken. The journal is open,
 * unless `locked` says otherwise.
 */
const PAGES = [
  { name: "home", path: "/" },
  { name: "journal", path: "/#/journal" },
  { name: "no-such-page", path: "/#/nowhere" },
];

const SIZES = {
  phone: { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true },
  desktop: { viewport: { width: 1280, height: 800 } },
};
const THEMES = { light: "light", dark: "classic" };

const wanted = process.argv.slice(2);
const pages = PAGES.filter(
  ({ name }) => wanted.length === 0 || wanted.some((start) => name.startsWith(start)),
);
const folder = join(root, "look");
mkdirSync(folder, { recursive: true });

await withBrowser(async ({ browser, address }) => {
  const takePictures = async (size, theme) => {
    const context = await browser.newContext({ ...SIZES[size], locale: "en-GB", reducedMotion: "reduce" });
    await context.addInitScript((id) => localStorage.setItem("quillaby_theme", id), THEMES[theme]);
    const page = await context.newPage();
    for (const { name, path, locked, prepare } of pages) {
      await page.goto("about:blank");
      await page.goto(address + path, { waitUntil: "networkidle" });
      if (!locked) {
        await openJournal(page);
        await page.waitForLoadState("networkidle");
      }
      await prepare?.(page);
      await page.screenshot({ path: join(folder, `${name}-${size}-${theme}.png`) });
    }
    await context.close();
  };
  await Promise.all(
    Object.keys(SIZES).flatMap((size) => Object.keys(THEMES).map((theme) => takePictures(size, theme))),
  );
});
console.log(`Pictures of ${pages.length} pages are in ${folder}`);
