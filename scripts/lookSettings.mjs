/** The pictures of the settings: the whole page, then one category after the other. */
export const SETTINGS_PAGES = [
  undefined,
  "Typographie",
  "Thèmes",
  "Quillaby",
  "Fonctions",
  "Sécurité",
  "Sauvegarde",
  "À propos",
].map((title, i) => ({
  name: title ? `settings-${i}` : "settings",
  path: "/#/settings",
  isHosted: true,
  prepare: (page) => showSettings(page, title),
}));

/** The settings in the language with the longest words: one section of the list, or its window in the desktop host. */
async function showSettings(page, title) {
  await page.getByRole("combobox", { name: "Language" }).selectOption("fr");
  await page.getByRole("heading", { name: "Réglages" }).waitFor();
  // The pages that follow are English again.
  await page.evaluate(async () => {
    const { settings } = window.api;
    await settings.set({ ...(await settings.get()), language: "en" });
  });
  if (!title) return;
  const tile = page.getByRole("main").getByRole("button", { name: new RegExp(`^${title}`) });
  const heading = page.getByRole("heading", { name: new RegExp(`^${title}`), level: 2 });
  if (await heading.count()) await heading.evaluate((element) => element.scrollIntoView());
  else await tile.click();
  await page.waitForTimeout(400);
}
