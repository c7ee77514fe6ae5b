import { readFileSync } from "node:fs";

const PASSWORD = "evening light";
const VERSION = /"(.+)"/.exec(readFileSync(new URL("../src/lib/version.ts", import.meta.url), "utf8"))[1];

/**
 * Opens the journal as its owner does, in a journey, a picture or a measurement: sets a first password on a
 * new device, types it on any other. Give a path to go there first; none after a reload or a logout.
 * Works in every language. The greeting after the lock screen is switched off, the version's news count as
 * read, and the journal page asks none of the questions that new users get by themselves.
 */
export async function openJournal(page, path) {
  if (path !== undefined) await page.goto(path);
  const fields = page.locator('input[type="password"]');
  await fields.first().waitFor();
  await page.evaluate(async (lastSeenVersion) => {
    localStorage.setItem("quillaby_seen_first_reflection_prompt", "true");
    localStorage.setItem("quillaby_daily_reminder_asked", "true");
    const { settings } = window.api;
    await settings.set({ ...(await settings.get()), splashScreenEnabled: false, lastSeenVersion });
  }, VERSION);
  for (const field of await fields.all()) await field.fill(PASSWORD);
  await fields.last().press("Enter");
  await fields.first().waitFor({ state: "detached" });
  // The open journal comes as a script of its own, and hears nothing before. The Safe's window does without it.
  await page.waitForFunction(() => window.unlockAchievement || location.hash === "#/safe");
}
