/**
 * npm run look drawings: a sheet of everything that an avatar is made of, in the folder "look".
 * npm run look drawings catHat hoodie …: only these, at 400 and at 48 pixels.
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { ensureChromium, ensureInstalled, root } from "./project.mjs";

/** A winter night with half a moon. */
const NIGHT = "2026-12-17T21:04:00";
const ADDRESS = "http://localhost/drawings";
const BACKGROUNDS = { light: ["#f7f9fc", "#1e293b"], dark: ["#0f172a", "#e2e8f0"] };

/** A page that has only the drawings, with `sheet` in its window. */
export async function openSheet(browser, options) {
  const page = await browser.newPage(options);
  page.on("pageerror", (error) => console.error(error));
  await page.route(ADDRESS, (route) =>
    route.fulfill({ contentType: "text/html", body: "<!doctype html><body>" }),
  );
  await page.goto(ADDRESS);
  await page.addScriptTag({ content: await bundleSheet() });
  return page;
}

async function bundleSheet() {
  const { build } = await import("vite");
  const [{ output }] = await build({
    root,
    configFile: false,
    logLevel: "warn",
    publicDir: false,
    resolve: { tsconfigPaths: true },
    define: { "process.env.NODE_ENV": '"production"' },
    build: {
      write: false,
      lib: { entry: join(root, "scripts", "drawingSheet.tsx"), formats: ["iife"], name: "sheet" },
    },
  });
  return output[0].code;
}

export async function lookAtDrawings(names = []) {
  await ensureInstalled();
  await ensureChromium();
  const folder = join(root, "look");
  mkdirSync(folder, { recursive: true });
  const { chromium } = await import("playwright");
  const browser = await chromium.launch({ executablePath: process.env.QUILLABY_CHROMIUM });
  try {
    for (const [theme, [background, color]] of Object.entries(BACKGROUNDS)) {
      const page = await openSheet(browser, {
        viewport: { width: 1970, height: 1000 },
        // Animations stand still, at a moment at which everything can be seen.
        reducedMotion: "reduce",
      });
      await page.clock.setFixedTime(new Date(NIGHT));
      await page.addStyleTag({
        content: `body { background: ${background}; color: ${color}; font: 13px sans-serif; }`,
      });
      await page.evaluate((wanted) => {
        localStorage.setItem("quillaby_gotchi_state", JSON.stringify({ stage: "elder" }));
        window.sheet.showDrawings(wanted);
      }, names);
      await page.locator("main svg").first().waitFor();
      const file = names.length > 0 ? `drawings-some-${theme}.png` : `drawings-${theme}.png`;
      await page.screenshot({ path: join(folder, file), fullPage: true });
      await page.close();
    }
  } finally {
    await browser.close();
  }
  console.log(`Pictures of the drawings are in ${folder}`);
}
