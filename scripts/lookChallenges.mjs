/*
 * Describes the pictures of the riddle and of the beta test as pages with a name, a path and a
 * prepare step. Each entry brings the localStorage texts that put the app into the wanted state,
 * and a show step that clicks or waits until it can be seen. The shared prepare stores the texts,
 * reloads so that the app starts with them, opens the journal and runs show in French. Afterwards
 * it sets English again and removes the texts.
 */
import { openJournal } from "./openJournal.mjs";

const riddle = (state) => ({ quillaby_riddle_state_v1: JSON.stringify(state) });
const TESTER = {
  allow_prerelease_updates: "true",
  beta_tester_first_time: "shown",
  beta_tester_thankyou_shown: "true",
  beta_tester_state: JSON.stringify({ completedTasks: ["view_feed", "create_safe_note", "report_bug"] }),
};

/** The riddle journey and the beta test, in the language with the longest words. */
export const CHALLENGE_PAGES = [
  {
    name: "riddle-offer",
    stored: riddle({ status: "offer" }),
    show: (page) => page.getByRole("dialog").waitFor(),
  },
  {
    name: "riddle-question",
    stored: riddle({ status: "active", currentIndex: 4 }),
    show: async (page) => {
      await page.getByRole("button", { name: "Voir l'indice" }).click();
      await page.getByRole("button", { name: "OK" }).click();
    },
  },
  {
    name: "beta-tasks",
    stored: TESTER,
    show: async (page) => {
      // Phones have no sidebar, and so no dialog.
      if (page.viewportSize().width < 768) return;
      await page.getByRole("button", { name: "Bêta-testeur" }).click();
      await page.getByRole("heading", { name: /^Tâches à accomplir/ }).waitFor();
    },
  },
  {
    name: "beta-welcome",
    stored: { ...TESTER, beta_tester_thankyou_shown: "" },
    show: async (page) => {
      await page.evaluate(() => (location.hash = "/settings"));
      await page.getByRole("dialog").waitFor();
    },
  },
].map(({ name, stored, show }) => ({
  name,
  path: "/",
  // Runs long after the module has loaded, so it may use speak, which is defined further down.
  prepare: async (page) => {
    await speak(page, "fr");
    await page.evaluate((texts) => Object.assign(localStorage, texts), stored);
    await page.reload();
    await openJournal(page);
    await show(page);
    // The pages that follow know nothing of it.
    await speak(page, "en");
    // Removes only the keys that this page stored. No reload follows, so the screen that show has
    // opened is not thrown away here.
    await page.evaluate((keys) => keys.forEach((key) => localStorage.removeItem(key)), Object.keys(stored));
  },
}));

/**
 * Reads the settings first and changes only the language in them, so the other settings keep their
 * values.
 */
const speak = (page, language) =>
  page.evaluate(async (code) => {
    const { settings } = window.api;
    await settings.set({ ...(await settings.get()), language: code });
  }, language);
