import { expect, openJournal, test } from "./journey";

test("a page whose script can't be fetched says so, and everything around it goes on", async ({ page }) => {
  // The open journal fetches its pages ahead, so it has to be so from the start.
  let isOffline = true;
  await page.route("**/assets/JournalPage*.js", (route) => (isOffline ? route.abort() : route.continue()));
  await openJournal(page, "/");
  await page.getByText("Write in your journal").click();
  await expect(page.getByRole("heading", { name: "This couldn't be opened just now" })).toBeVisible();

  await page.getByRole("link", { name: "Feed" }).first().click();
  await expect(page.getByRole("heading", { name: "Feed" })).toBeVisible();

  await page.goBack();
  await expect(page.getByRole("heading", { name: "This couldn't be opened just now" })).toBeVisible();
  isOffline = false;
  await page.getByRole("button", { name: "Try again" }).click();
  await expect(page.getByLabel("Title").first()).toBeVisible();
});

test("after a new build the page is loaded anew, once", async ({ page }) => {
  await page.route("**/assets/JournalPage*.js", (route) => route.fulfill({ status: 404 }));
  await openJournal(page, "/");
  let loads = 0;
  await page.route(/\/$/, async (route) => {
    loads++;
    const answer = await route.fetch();
    await route.fulfill({ response: answer, body: (await answer.text()).replace(/index-/g, "index-newer-") });
  });
  await page.route("**/assets/index-newer-*", async (route) => {
    const url = route.request().url().replace("index-newer-", "index-");
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await page.getByText("Write in your journal").click();
  // The question for the server, and the new page.
  await expect.poll(() => loads).toBe(2);
  await expect(page.getByPlaceholder("Password")).toBeVisible();
});
