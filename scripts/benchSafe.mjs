import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { writeMadeUpChat } from "./madeUpChat.mjs";
import { openJournal } from "./openJournal.mjs";

const PICTURES = Number(process.env.PICTURES ?? 2000);
const PICTURE_BYTES = 250_000;
const MESSAGES = 100_000;

const button = (page, name) => page.getByRole("button", { name, exact: true });

async function openSafe(page) {
  await page.evaluate(() => {
    localStorage.setItem("quillaby_safe_tour_completed", "true");
    location.hash = "/safe";
  });
  await page.getByRole("heading", { name: "Safe", exact: true }).waitFor();
}

/** Chooses the archive in a new note, and waits until its parts can be chosen. */
async function attachChat(page, archive) {
  const choosing = page.waitForEvent("filechooser");
  await button(page, "Attach").click();
  await (await choosing).setFiles(archive);
  await page.getByText(`Images (${PICTURES})`).waitFor();
}

/** Takes a chat of many years over into the Safe, and opens it again after a new start. */
export async function benchSafe(address) {
  const megabytes = Math.round((PICTURES * PICTURE_BYTES) / 1e6);
  console.log(`\na chat of ${MESSAGES} messages and ${PICTURES} pictures, ${megabytes} MB`);
  const { chromium, devices } = await import("playwright");
  const folder = mkdtempSync(join(tmpdir(), "quillaby-safe-"));
  const archive = join(folder, "WhatsApp Chat - Lena.zip");
  writeMadeUpChat(archive, { pictures: PICTURES, messages: MESSAGES, pictureBytes: PICTURE_BYTES });
  const { defaultBrowserType: _, ...phone } = devices["Pixel 7"];
  try {
    for (const isPhone of [false, true]) {
      console.log(isPhone ? "  on a phone" : "  on a desktop");
      const context = await chromium.launchPersistentContext(join(folder, isPhone ? "phone" : "desktop"), {
        ...(isPhone ? phone : { viewport: { width: 1280, height: 800 } }),
        locale: "en-GB",
        executablePath: process.env.QUILLABY_CHROMIUM,
      });
      context.setDefaultTimeout(0);
      const [page] = context.pages();
      await keepChat(page, address, archive);
      await context.close();
    }
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}

async function keepChat(page, address, archive) {
  let started = performance.now();
  const tell = (name) => {
    console.log(`    ${name.padEnd(26)} ${((performance.now() - started) / 1000).toFixed(1)} s`);
    started = performance.now();
  };
  await openJournal(page, address);
  await openSafe(page);
  await button(page, "New Note").click();
  await page.getByPlaceholder("Title...").fill("Lena");
  await page.getByPlaceholder(/^Write or type/).fill("All our years");

  started = performance.now();
  await attachChat(page, archive);
  await button(page, "Import").click();
  await page.getByText(`${PICTURES} Images`).waitFor();
  tell("import");
  await button(page, "Create").click();
  await page.getByText(/^[1-9]\d*% •/).waitFor();
  started = performance.now();
  await button(page, "Cancel").last().click();
  await page.getByRole("dialog").waitFor({ state: "detached" });
  tell("call a save off");
  await button(page, "Create").click();
  await page.getByText("1 notes").waitFor();
  tell("save");

  await page.reload();
  await openJournal(page);
  await openSafe(page);
  started = performance.now();
  await page.getByRole("button", { name: /^Lena/ }).click();
  await page.getByRole("button", { name: /^WhatsApp Chat/ }).click();
  await page.getByRole("log").waitFor();
  tell("open the chat again");
  await page.getByRole("img", { name: "WhatsApp Media" }).first().waitFor();
  tell("its first picture");
}
