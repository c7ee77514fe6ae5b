import { expect, openJournal, test } from "./journey";

test("somebody joins the boards from the account's menu, finds their place, and leaves again", async ({
  page,
  browser,
  address,
}) => {
  const otherDevice = await browser.newPage();
  await otherDevice.goto(address);
  await otherDevice.evaluate(async () => {
    const points = { xp: 90_000, achievement_points: 0 };
    await window.api.leaderboard.register({ username: "Mira", country: "DE", ...points });
  });
  await otherDevice.close();

  await page.goto("/");
  await page.evaluate(async () => {
    // The season's offer would come up over the menu.
    const { season } = (await (await fetch("/seasons/active")).json()) as { season: { id: string } };
    localStorage.setItem("shown_season_optin", JSON.stringify([season.id]));
    await window.api.userAccount.register({
      username: "Mira",
      email: "m@example.org",
      password: "a quiet evening",
    });
  });
  await openJournal(page, "/?again#/");
  await page.getByRole("button", { name: "Account", exact: true }).click();
  await page.getByRole("button", { name: "Join Leaderboard" }).click();
  const next = page.getByRole("button", { name: "Next" });
  const goOn = async (heading: string) => {
    await next.click();
    await expect(page.getByRole("heading", { name: heading })).toBeFocused();
  };
  await goOn("Link with User Account");
  await goOn("Choose your country");
  await goOn("All set!");
  await page.route("**/account/link-leaderboard", (route) => route.abort(), { times: 1 });
  const join = page.getByRole("button", { name: "Join Leaderboard" });
  await join.click();
  await expect(page.getByRole("alert")).toHaveText("Registration error");
  await join.click();
  await expect(page.getByRole("alert")).toContainText("already taken");
  const free = page.getByRole("alert").getByRole("button").first();
  const name = (await free.textContent()) ?? "";
  await free.click();
  await goOn("Choose your country");
  await goOn("All set!");
  await join.click();
  await expect(page.getByText(`${name} (You)`, { exact: true })).toBeVisible();
  await expect(page.getByText("#2 of 2")).toBeVisible();
  await expect(page.getByRole("heading", { name: "Achievements" })).toBeFocused();
  await expect(page.getByRole("listitem").filter({ hasText: name })).toContainText("XP");

  await page.reload();
  await openJournal(page);
  await page.getByRole("tab", { name: "Leaderboard" }).click();
  await page.getByRole("button", { name: "Settings" }).last().click();
  await page.getByRole("button", { name: "Leave Leaderboard" }).click();
  await page.getByRole("button", { name: "Delete permanently" }).click();
  await expect(page.getByRole("heading", { name: "Global Leaderboard" })).toBeVisible();
});
