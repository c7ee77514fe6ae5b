/** The Safe's screens, for the pictures of `look.mjs`. */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { writeMadeUpChat } from "./madeUpChat.mjs";

/**
 * Exact, because a plain name also matches parts of longer ones: "Pin" would find any button with
 * "pin" in its name.
 */
const button = (page, name) => page.getByRole("button", { name, exact: true });
/**
 * A fixed pause, for screens on which no further element tells that they have come to rest.
 */
const calm = (page) => page.waitForTimeout(400);

/** Nothing of an earlier picture is left, and the tour waits until it is wanted. */
async function openSafe(page, { isTour = false } = {}) {
  // The flag says that the tour is completed, hence the negation: isTour true stores "false", the
  // default stores "true". The reset and both keys come before the change of the hash, so the Safe
  // opens on the new state.
  await page.evaluate(async (isTourWanted) => {
    await window.api.safe.resetSafe();
    localStorage.removeItem("qb_safe_damage");
    localStorage.setItem("quillaby_safe_tour_completed", String(!isTourWanted));
    location.hash = "/safe";
  }, isTour);
  await button(page, "New Note").waitFor();
}

/**
 * Fills in the form but does not save it: storeNote goes on to "Create", attachChat adds a file,
 * and safe-form shows it as it is.
 */
async function writeNote(page, title, text) {
  await button(page, "New Note").click();
  await page.getByPlaceholder("Title...").fill(title);
  await page.getByPlaceholder(/^Write or type/).fill(text);
}

/**
 * The note's title on a button shows that it has been stored, so the next note can be started.
 */
async function storeNote(page, title, text) {
  await writeNote(page, title, text);
  await button(page, "Create").click();
  await page.getByRole("button", { name: title }).waitFor();
}

async function storeNotes(page) {
  await openSafe(page);
  await storeNote(
    page,
    "What I never told anybody",
    "It was me who broke the blue vase.\nI still have a piece of it.",
  );
  await storeNote(page, "Letter to Lena, not sent", "Dear Lena,\n\nyou were right about the train.");
  await storeNote(page, "Where the key is", "Under the third stone.\nBehind the garage.");
  await page.getByRole("listitem").filter({ hasText: "Letter" }).hover();
  // The place is looked up just before the click, so it does not matter in which order the Safe
  // lists the three notes.
  await button(page, "Pin")
    .nth(await rowOf(page, "Letter"))
    .click();
  await page.getByText("Pinned Notes").waitFor();
}

/** Every row has the same buttons; this one's place among them. */
const rowOf = async (page, title) =>
  (await page.getByRole("listitem").allTextContents()).findIndex((text) => text.includes(title));

/**
 * Leaves the import dialog open and returns a function that deletes the archive's folder. The
 * caller must call it, and only when the page no longer needs the file.
 */
async function attachChat(page) {
  await openSafe(page);
  await writeNote(page, "Lena", "All our years");
  // A new folder for each call lets the archive have the name of a real export without meeting an
  // earlier one.
  const folder = mkdtempSync(join(tmpdir(), "quillaby-look-"));
  const archive = join(folder, "WhatsApp Chat - Lena.zip");
  writeMadeUpChat(archive, { pictures: 14, messages: 60 });
  // Starts to listen before the click, or the event could pass unheard. It must not be awaited
  // here, as the click that causes it comes only on the next line.
  const choosing = page.waitForEvent("filechooser");
  await button(page, "Attach").click();
  await (await choosing).setFiles(archive);
  await button(page, "Import").waitFor();
  return () => rmSync(folder, { recursive: true });
}

/**
 * Steps count from 1. For step 3 it waits for "1/7", clicks, waits for "2/7", clicks, and then
 * waits for "3/7"; for step 1 it clicks nothing. Without the wait for the counter, a click could
 * hit a step that is still changing.
 */
async function showTourStep(page, step) {
  await openSafe(page, { isTour: true });
  await button(page, "Yes, start the tour").click();
  for (let i = 1; i < step; i++) {
    await page.getByText(`${i}/7`, { exact: true }).waitFor();
    await button(page, "Next").click();
  }
  await page.getByText(`${step}/7`, { exact: true }).waitFor();
  await page.waitForTimeout(900);
}

async function protectSafe(page) {
  await page.evaluate(() =>
    window.api.safe.updateSafeSettings({ passwordEnabled: true, password: "evening light" }),
  );
  // The Safe is open already, and setting the same hash again would change nothing. So the page is
  // left and opened anew to make it ask for the password.
  await page.evaluate(() => (location.hash = "/"));
  // Without this wait the two changes of the hash could follow each other so fast that the Safe
  // never closes.
  await page.getByRole("heading", { name: "Safe", exact: true }).waitFor({ state: "detached" });
  await page.evaluate(() => (location.hash = "/safe"));
  await page.locator('input[type="password"]').waitFor();
  await calm(page);
}

export const SAFE_PAGES = [
  { name: "safe-new", path: "/", prepare: openSafe },
  { name: "safe-list", path: "/", prepare: storeNotes },
  {
    name: "safe-damaged",
    path: "/",
    prepare: async (page) => {
      await openSafe(page);
      // Comes after openSafe, which removes this mark. A page gets no storage event for its own
      // changes, so a focus event gives the app a reason to look again.
      await page.evaluate(() => {
        localStorage.setItem("qb_safe_damage", "unread");
        window.dispatchEvent(new Event("focus"));
      });
      await button(page, "Got it").waitFor();
    },
  },
  {
    name: "safe-form",
    path: "/",
    prepare: async (page) => {
      await storeNotes(page);
      await writeNote(page, "Birthday surprise", "The lake, at six in the morning.");
    },
  },
  {
    name: "safe-note",
    path: "/",
    prepare: async (page) => {
      await storeNotes(page);
      await page.getByText("What I never told").click();
      await page.getByText("It was me").waitFor();
      await calm(page);
    },
  },
  {
    name: "safe-edit",
    path: "/",
    prepare: async (page) => {
      await storeNotes(page);
      await page.getByText("What I never told").click();
      await page.getByRole("article").getByRole("button", { name: "Edit" }).click();
      await calm(page);
    },
  },
  {
    name: "safe-import",
    path: "/",
    prepare: async (page) => {
      const clear = await attachChat(page);
      await calm(page);
      clear();
    },
  },
  {
    name: "safe-chat",
    path: "/",
    prepare: async (page) => {
      const clear = await attachChat(page);
      await button(page, "Import").click();
      // A digit must follow the words, so the archive's own name, "WhatsApp Chat - Lena.zip", does
      // not match.
      await page.getByRole("button", { name: /^WhatsApp Chat \d/ }).click();
      await page.getByRole("img", { name: "WhatsApp Media" }).first().waitFor();
      await page.waitForTimeout(1000);
      // The folder goes only now, after the import is through and a picture from the archive can
      // be seen.
      clear();
    },
  },
  {
    name: "safe-tour-offer",
    path: "/",
    prepare: async (page) => {
      await openSafe(page, { isTour: true });
      await button(page, "Yes, start the tour").waitFor();
      await calm(page);
    },
  },
  ...[1, 2, 3, 4, 5, 6, 7].map((step) => ({
    name: `safe-tour-${step}`,
    path: "/",
    prepare: (page) => showTourStep(page, step),
  })),
  {
    name: "safe-unlock",
    path: "/",
    prepare: async (page) => {
      // The reset in openSafe has to come before the password is set.
      await openSafe(page);
      await protectSafe(page);
    },
  },
  {
    name: "safe-settings",
    path: "/",
    prepare: async (page) => {
      await openSafe(page);
      await button(page, "Safe Settings").click();
      await calm(page);
    },
  },
];
