/** Somebody new whom the season is offered to. */
async function offerSeason(page) {
  // Forgets both earlier answers and takes a new random identity, so nothing known about the old
  // one counts. The event comes last, because the app should find all of this in place when it
  // hears of it.
  await page.evaluate(() => {
    for (const answered of ["shown_season_optin", "declined_seasons"]) localStorage.removeItem(answered);
    localStorage.setItem("qb_season_identity", crypto.randomUUID());
    window.dispatchEvent(new CustomEvent("quillaby:season-identity-updated"));
  });
  await page.getByRole("dialog", { name: "Do you love challenges?" }).waitFor();
}

async function joinSeason(page) {
  await offerSeason(page);
  await page.getByRole("button", { name: "Yes, count me in!" }).click();
  await page.getByText("XP to Tier 1").waitFor();
  // Sends the XP straight to the server for the identity that offerSeason stored. This needs the
  // opt-in, which the text awaited above confirms. The page knows nothing of the request, so an
  // event tells it of the new tier.
  await page.evaluate(async () => {
    const user_id = localStorage.getItem("qb_season_identity");
    const headers = { "Content-Type": "application/json" };
    const body = JSON.stringify({ user_id, xp_amount: 1400 });
    await fetch("/seasons/add-xp", { method: "POST", headers, body });
    window.dispatchEvent(new CustomEvent("season-tier-up"));
  });
  await page.getByRole("button", { name: "Tier 2: +100 XP" }).click();
  await page.getByRole("button", { name: "Tier 2: Claimed" }).waitFor();
}

/**
 * Declines the season, then registers an account, because the quests are tracked with the token of
 * its session.
 */
async function openQuests(page) {
  await offerSeason(page);
  await page.getByRole("button", { name: "No, thanks" }).click();
  // The last six digits of the clock in milliseconds, which repeat only after 1000 seconds, so
  // runs in quick succession get different names.
  const username = `ada_${Date.now() % 1e6}`;
  await page.evaluate(async (name) => {
    const account = { username: name, email: `${name}@example.org`, password: "x" };
    const { session, user } = await window.api.userAccount.register(account);
    localStorage.setItem("quillaby_user_session", JSON.stringify({ ...session, user }));
    const headers = { Authorization: `Bearer ${session.token}`, "Content-Type": "application/json" };
    const body = JSON.stringify({ actionType: "entry" });
    // One after the other, and before the app hears of the account, so the quests it then loads
    // already count three entries.
    for (let i = 0; i < 3; i++) await fetch("/quests/track", { method: "POST", headers, body });
    window.dispatchEvent(new CustomEvent("userAccountChanged"));
  }, username);
  await page.getByRole("button", { name: "Quests", exact: true }).click();
  await page.getByRole("button", { name: /^Claim/ }).waitFor();
}

export const SEASON_PAGES = [
  { name: "season", path: "/", prepare: joinSeason, isHosted: true },
  { name: "season-offer", path: "/", prepare: offerSeason },
  {
    name: "season-rewards",
    path: "/",
    prepare: async (page) => {
      await offerSeason(page);
      // The offer is a dialog too. It is declined first, so that the wait at the end means the one
      // behind the "is live" button.
      await page.getByRole("button", { name: "No, thanks" }).click();
      await page.getByRole("button", { name: /is live/ }).click();
      await page.getByRole("dialog").waitFor();
    },
  },
  { name: "season-quests", path: "/", prepare: openQuests },
];
