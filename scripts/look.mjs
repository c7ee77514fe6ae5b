/**
 * npm run look: pictures of every page, on a phone and a desktop, light and dark, into the folder "look".
 * npm run look NAME …: only the pages whose name begins so.
 * npm run look large NAME …: in German, 320 px wide, with the largest text; names what is cut.
 * npm run look drawings NAME …: the avatar's drawings (lookDrawings.mjs).
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { withBrowser } from "./browser.mjs";
import { buildDesktopHost } from "./buildDesktopHost.mjs";
import { findCutTexts } from "./cutTexts.mjs";
import { showMadeUpEntries, showMadeUpEvenings } from "./madeUpJournal.mjs";
import { showMadeUpReflections } from "./madeUpReflections.mjs";
import { showMadeUpFeed } from "./madeUpFeed.mjs";
import { lookAtDrawings } from "./lookDrawings.mjs";
import { CHALLENGE_PAGES } from "./lookChallenges.mjs";
import { GAME_PAGES } from "./lookGames.mjs";
import { NEWS_PAGES } from "./lookNews.mjs";
import { SAFE_PAGES } from "./lookSafe.mjs";
import { SEASON_PAGES } from "./lookSeasons.mjs";
import { openJournal } from "./openJournal.mjs";
import { root } from "./project.mjs";
import { SETTINGS_PAGES } from "./lookSettings.mjs";

/**
 * Every page: its name, its address, and what to do there before the picture is taken. The journal is open,
 * unless `locked` says otherwise. Those that look different in the desktop host say `isHosted`.
 */
const PAGES = [
  {
    name: "lock-new",
    path: "/",
    locked: true,
    prepare: (page) => page.getByRole("button", { name: "Set password" }).waitFor(),
  },
  {
    name: "lock-pattern",
    path: "/",
    prepare: async (page) => {
      const usePattern = page.getByRole("button", { name: "Use pattern" });
      await lockAgain(page, usePattern, () => window.api.security.setPatternLock([0, 1, 2, 5]));
      await usePattern.click();
      await page.getByRole("application").press("1");
      for (const key of "254") await page.keyboard.press(key);
    },
  },
  {
    name: "lock-wait",
    path: "/",
    prepare: async (page) => {
      await lockAgain(page, page.getByRole("timer"), async () => {
        const { lockout, settings } = window.api;
        await settings.set({ ...(await settings.get()), loginLockoutEnabled: true });
        for (let failures = 0; failures < 5; failures++) await lockout.recordFailure();
      });
    },
  },
  { name: "home", path: "/", prepare: showMadeUpEvenings },
  { name: "journal", path: "/#/journal" },
  { name: "journal-gratitude", path: "/#/journal", prepare: openGratitudeForm },
  {
    name: "journal-writing",
    path: "/",
    prepare: async (page) => {
      await openMadeUpEntry(page, "gratitude?edit=1");
      await page.getByPlaceholder(/^2\. /).focus();
    },
  },
  { name: "journal-reading", path: "/", prepare: (page) => openMadeUpEntry(page, "gratitude") },
  { name: "journal-text", path: "/", prepare: (page) => openMadeUpEntry(page, "text?edit=1") },
  {
    name: "journal-commands",
    path: "/#/journal",
    prepare: async (page) => {
      await page.locator("main [contenteditable=true]").click();
      await page.keyboard.type("It began on the bridge. /");
      await page.getByRole("listbox").waitFor();
    },
  },
  {
    name: "journal-attachments",
    path: "/",
    prepare: async (page) => {
      await openMadeUpEntry(page, "text?edit=1");
      const paperclip = page.getByRole("button", { name: /^Attachments/ }).last();
      await paperclip.click();
      await page.waitForTimeout(400);
      await paperclip.click();
      await page.waitForTimeout(300);
    },
  },
  {
    name: "journal-auto-title",
    path: "/#/journal",
    prepare: async (page) => {
      await page.locator("main textarea, main [contenteditable=true]").first().fill("Soup, and a long call");
      await page.getByRole("button", { name: "Save", exact: true }).click();
      await page.getByRole("dialog").waitFor();
      await page.waitForTimeout(300);
    },
  },
  {
    name: "account",
    path: "/#/settings",
    prepare: async (page) => {
      await page.getByRole("main").getByRole("button").first().click();
      await page.getByRole("dialog").getByRole("textbox").first().waitFor();
      await page.waitForTimeout(400);
    },
  },
  {
    name: "account-signed-in",
    path: "/#/settings",
    prepare: async (page) => {
      const username = `ada_${Date.now() % 1e6}`;
      await page.evaluate(
        (name) =>
          window.api.userAccount.register({ username: name, email: `${name}@example.org`, password: "x" }),
        username,
      );
      // The dialog finds out who is signed in when its page opens.
      await page.evaluate(() => (location.hash = "#/feed"));
      await page.getByRole("heading", { name: "Settings" }).waitFor({ state: "detached" });
      await page.evaluate(() => (location.hash = "#/settings"));
      await page.getByRole("main").getByRole("button", { name: "Account", exact: true }).click();
      await page.getByRole("dialog").getByText(username).first().waitFor();
      await page.waitForTimeout(400);
    },
  },
  { name: "shop", path: "/", prepare: showShop },
  {
    name: "shop-item",
    path: "/",
    prepare: async (page) => {
      await showShop(page);
      await page
        .getByRole("button", { name: /^Red Scarf/ })
        .first()
        .click();
      await page.getByRole("button", { name: "Confirm Purchase" }).waitFor();
    },
  },
  { name: "feed-list", path: "/#/feed", prepare: (page) => showMadeUpFeed(page, "list") },
  { name: "stats", path: "/", prepare: showStatistics },
  {
    name: "stats-panels",
    path: "/",
    prepare: async (page) => {
      await showStatistics(page);
      await page.getByText("Day Streak!").scrollIntoViewIfNeeded();
    },
  },
  { name: "profile", path: "/", prepare: showProfile },
  {
    name: "profile-picker",
    path: "/",
    prepare: async (page) => {
      await showProfile(page);
      await page.getByRole("button", { name: "Emoji", exact: true }).click();
      await page.getByRole("dialog").waitFor();
    },
  },
  { name: "feed-grid", path: "/#/feed", prepare: (page) => showMadeUpFeed(page, "compact") },
  {
    name: "feed-nothing-found",
    path: "/#/feed",
    prepare: async (page) => {
      await page.getByRole("button", { name: "Search" }).click();
      await page.getByRole("textbox").fill("submarine");
    },
  },
  {
    name: "feed-trash",
    path: "/#/feed",
    prepare: async (page) => {
      const trash = page.getByRole("button", { name: /^Trash/ });
      await trash.click();
      await trash.evaluate((button) => button.scrollIntoView());
      await page.waitForTimeout(300);
    },
  },
  { name: "frame-calendar", path: "/", prepare: openCalendar },
  {
    name: "frame-more",
    path: "/",
    prepare: async (page) => {
      const more = page.getByRole("button", { name: "More", exact: true });
      const recent = page.getByRole("link", { name: "Soup, and a long call" }).first();
      await showMadeUpEvenings(page);
      if (await more.isVisible()) await more.click();
      else await recent.hover();
      await page.waitForTimeout(300);
    },
  },
  { name: "frame-prompt", path: "/", prepare: (page) => offerReflection(page, "openReflection:weekly") },
  { name: "reflection-week-new", path: "/#/reflection/weekly", isHosted: true },
  { name: "reflection-month-new", path: "/#/reflection/monthly", isHosted: true },
  {
    name: "reflection-week",
    path: "/",
    isHosted: true,
    prepare: (page) => showMadeUpReflections(page, "/reflection/weekly?id=week"),
  },
  {
    name: "reflection-week-edit",
    path: "/",
    isHosted: true,
    prepare: (page) => showMadeUpReflections(page, "/reflection/weekly?id=week&edit=1"),
  },
  {
    name: "reflection-month",
    path: "/",
    isHosted: true,
    prepare: (page) => showMadeUpReflections(page, "/reflection/monthly?id=month"),
  },
  {
    name: "reflection-month-edit",
    path: "/",
    isHosted: true,
    prepare: (page) => showMadeUpReflections(page, "/reflection/monthly?id=month&edit=1"),
  },
  { name: "achievements", path: "/#/achievements", prepare: (page) => showAchievements(page) },
  {
    name: "achievement-toast",
    path: "/",
    isHosted: true,
    prepare: async (page) => {
      await page.waitForFunction(() => window.unlockAchievement);
      await page.evaluate(() => window.unlockAchievement("entries_365"));
      await page.getByText("Master of Words").waitFor();
      await page.waitForTimeout(600);
    },
  },
  ...GAME_PAGES,
  ...CHALLENGE_PAGES,
  ...SAFE_PAGES,
  ...NEWS_PAGES,
  ...SEASON_PAGES,
  ...SETTINGS_PAGES,
  { name: "about", path: "/#/about" },
  {
    name: "about-feedback",
    path: "/#/about",
    prepare: async (page) => {
      await page.getByRole("button", { name: "Send Feedback" }).click();
      await page.getByRole("dialog").getByRole("button", { name: "Bug" }).click();
    },
  },
  {
    name: "about-wishlist",
    path: "/#/about",
    prepare: async (page) => {
      await page.getByRole("button", { name: "Wishlist" }).click();
      await page.getByText("No open wishes yet").waitFor();
    },
  },
  {
    name: "home-notices",
    path: "/",
    prepare: async (page) => {
      await page.getByRole("button", { name: /^Notifications/ }).click();
      await page.waitForTimeout(300);
    },
  },
  { name: "no-such-page", path: "/#/nowhere" },
];

/** Somebody has earned a few Quillets. */
async function showShop(page) {
  await page.evaluate(
    async (username) => {
      const account = { username, email: `${username}@example.org`, password: "x" };
      const { session } = await window.api.userAccount.register(account);
      const post = (path, body) =>
        fetch(path, {
          method: "POST",
          headers: { Authorization: `Bearer ${session.token}`, "Content-Type": "application/json" },
          body: JSON.stringify(body),
        });
      const ids = ["streak_100", "entries_100", "first_entry"];
      await post("/achievements/unlock-batch", { achievementIds: ids });
      await post("/shop/claim-rewards-batch", { rewardType: "achievement", rewardIds: ids });
      await post("/shop/purchase", { itemId: "daisyCap" });
    },
    `ada_${Date.now() % 1e9}`,
  );
  await page.reload();
  await openJournal(page);
  const refusal = page.getByRole("button", { name: "No, thanks" });
  await page.addLocatorHandler(refusal, (no) => no.click());
  await page.getByRole("button", { name: "Shop", exact: true }).click();
  await page
    .getByRole("button", { name: /^Red Scarf/ })
    .first()
    .waitFor();
  // The pictures that follow have offers of their own.
  await page.removeLocatorHandler(refusal);
}

async function showStatistics(page) {
  await showMadeUpEvenings(page);
  await page.evaluate(() => (location.hash = "/stats"));
  await page.getByText("Your Journaling Insights").waitFor();
}

async function showProfile(page) {
  await showMadeUpEvenings(page);
  await page.evaluate(async () => {
    const { settings } = window.api;
    await settings.set({ ...(await settings.get()), userName: "Kiri Palo", avatarUrl: "avatar-6" });
    location.hash = "/profile";
  });
  await page.getByText("🦄").waitFor();
}

async function openGratitudeForm(page) {
  await page.getByRole("textbox", { name: "Title..." }).waitFor();
  await page.getByRole("button", { name: "Quillaby", exact: true }).click();
  await page.waitForTimeout(300);
}

async function openMadeUpEntry(page, route) {
  await showMadeUpEntries(page);
  await page.evaluate((to) => (location.hash = `/journal/${to}`), route);
  await page.getByRole("textbox", { name: "Title..." }).waitFor();
  await page.waitForTimeout(300);
}

/** Somebody has been writing for two months. */
async function showAchievements(page) {
  const ids = ["first_entry", "entries_10", "streak_5", "streak_10", "first_quillaby", "first_weekly"];
  const rare = ["streak_30", "level_5", "midnight_writer", "travel_500km", "countries_3", "beta_legend"];
  const unlockedAchievements = [...ids, ...rare].map((achievementId, i) => ({
    achievementId,
    unlockedAt: new Date(Date.now() - i * 5 * 86_400_000).toISOString(),
    seen: true,
  }));
  await page.evaluate(async (unlocked) => {
    const { settings } = window.api;
    await settings.set({ ...(await settings.get()), unlockedAchievements: unlocked });
  }, unlockedAchievements);
  await page.reload();
  await openJournal(page);
  await page.getByText("/111").waitFor();
  // What the evenings of an earlier picture have earned is announced first.
  await page.waitForTimeout(2000);
  for (const close = page.getByRole("button", { name: "Close", exact: true }); await close.count();) {
    await close.click();
    await page.waitForTimeout(500);
  }
}

/** A few weeks of evenings, and the calendar over them. */
async function openCalendar(page) {
  await page.evaluate(async () => {
    const titles = ["First snow on the way home", "Soup, and a long call", "The train was late, good"];
    const moods = ["grateful", "happy", "tired", "excited", "sad", ""];
    for (let day = 0; day < 40; day += day % 5 === 3 ? 2 : 1) {
      const createdAt = new Date(Date.now() - day * 86_400_000).toISOString();
      const entry = { id: `evening-${day}`, title: titles[day % 3], mood: moods[day % 6], createdAt };
      await window.api.db.createEntry({ ...entry, content: "<p>It began on the bridge.</p>" });
    }
    window.dispatchEvent(new CustomEvent("quillaby:entries-synced"));
  });
  const unfold = page.getByRole("button", { name: /^(Expand|Ausklappen)$/ });
  if (await unfold.isVisible()) await unfold.click();
  await page
    .getByRole("button", { name: /^(Calendar|Kalender)$/ })
    .filter({ visible: true })
    .click();
  await page.waitForTimeout(300);
}

async function offerReflection(page, event) {
  await page.getByRole("main").waitFor();
  await page.evaluate((name) => window.dispatchEvent(new CustomEvent(name)), event);
  await page.getByRole("dialog").waitFor();
  await page.waitForTimeout(300);
}

/** Shows what a change of the lock brings up, and takes the change back for the pages that follow. */
async function lockAgain(page, sign, change) {
  await page.evaluate(change);
  await page.reload({ waitUntil: "networkidle" });
  await sign.waitFor();
  await page.evaluate(() => ["qb_pattern_hash", "qb_lockout"].forEach((key) => localStorage.removeItem(key)));
}

/** A page's script may come late, and its texts fade in. */
async function standing(page) {
  await page.waitForFunction(
    () =>
      document.body.innerText.trim() !== "" &&
      !document.querySelector('[aria-busy="true"], .quiet') &&
      document.getAnimations().every(({ playState, effect }) => {
        const { iterations = 1 } = effect?.getTiming() ?? {};
        return playState !== "running" || iterations === Infinity;
      }),
  );
  await page.evaluate(() => document.fonts.ready.then(() => undefined));
}

/** The largest text, in a language: as the settings do it, without a reload, which would close what is open. */
async function showLarge(page, language) {
  await page.evaluate(async (code) => {
    const { settings } = window.api;
    const changed = { ...(await settings.get()), fontSize: 22 };
    await settings.set(changed);
    window.dispatchEvent(new CustomEvent("settings:updated", { detail: changed }));
    const root = document.getElementById("root");
    const waiting = [root[Object.keys(root).find((key) => key.startsWith("__reactContainer"))]];
    for (let view; (view = waiting.pop());) {
      await view.memoizedProps?.value?.setLang?.(code);
      waiting.push(...[view.sibling, view.child].filter(Boolean));
    }
  }, language);
}

const SIZES = {
  phone: { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true },
  desktop: { viewport: { width: 1280, height: 800 } },
  large: { viewport: { width: 320, height: 640 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true },
};
const THEMES = { light: "light", dark: "classic" };

const wanted = process.argv.slice(2);
const isLarge = wanted[0] === "large";
if (isLarge) wanted.shift();
else if (wanted.length === 0 || wanted[0] === "drawings") await lookAtDrawings(wanted.slice(1));
if (wanted[0] === "drawings") process.exit();

const pages = PAGES.filter(
  ({ name }) => wanted.length === 0 || wanted.some((start) => name.startsWith(start)),
);
const folder = join(root, "look");
mkdirSync(folder, { recursive: true });

await withBrowser(async ({ browser, address }) => {
  const hostScript = !isLarge && pages.some(({ isHosted }) => isHosted) && (await buildDesktopHost());
  const takePictures = async (size, theme, inHost = false) => {
    const context = await browser.newContext({ ...SIZES[size], locale: "en-GB", reducedMotion: "reduce" });
    await context.addInitScript((id) => {
      localStorage.setItem("quillaby_theme", id);
      // Else every picture would show the achievement that each new journal begins with.
      localStorage.setItem("quillaby_beta_tester", "false");
    }, THEMES[theme]);
    if (inHost) {
      await context.addInitScript({ content: hostScript });
      await context.addInitScript(() => localStorage.setItem("quillaby_tour_completed", "true"));
    }
    const page = await context.newPage();
    for (const { name, path, locked, prepare } of pages.filter(({ isHosted }) => isHosted || !inHost)) {
      await page.goto("about:blank");
      await page.goto(address + path, { waitUntil: "networkidle" });
      if (!locked) {
        await openJournal(page);
        await page.waitForLoadState("networkidle");
      }
      if (isLarge) await showLarge(page, "en");
      await prepare?.(page);
      if (isLarge) await showLarge(page, "de");
      await standing(page);
      // The made-up entries unlock achievements, whose toasts would cover the page.
      const style = name.startsWith("achievement") ? "" : ".achievement-toast { display: none }";
      const file = join(folder, `${name}-${inHost ? "host" : size}-${theme}.png`);
      await page.screenshot({ path: file, style });
      if (!isLarge) continue;
      for (const fault of await page.evaluate(findCutTexts)) console.log(`${name}: ${fault}`);
      // The next page is prepared in English again.
      await showLarge(page, "en");
    }
    await context.close();
  };
  const themes = Object.keys(THEMES);
  if (isLarge) await takePictures("large", "light");
  else
    await Promise.all([
      ...["phone", "desktop"].flatMap((size) => themes.map((theme) => takePictures(size, theme))),
      ...(hostScript ? themes.map((theme) => takePictures("desktop", theme, true)) : []),
    ]);
});
console.log(`Pictures of ${pages.length} pages are in ${folder}`);
