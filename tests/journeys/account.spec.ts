import { expect, test } from "./journey";

test("an account made in one browser opens in another, with its password only", async ({ page, browser }) => {
  const ada = { username: "ada", email: "ada@example.org", password: "a quiet evening" };
  await page.goto("/");
  const made = await page.evaluate((account) => window.api.userAccount.register(account), ada);
  expect(made).toMatchObject({ success: true, user: { username: "ada" } });
  await page.reload();
  expect(await page.evaluate(() => window.api.userAccount.verifySession())).toMatchObject({ valid: true });

  const elsewhere = await browser.newContext({ baseURL: new URL(page.url()).origin });
  const other = await elsewhere.newPage();
  await other.goto("/");
  const signIn = (password: string) =>
    other.evaluate((account) => window.api.userAccount.login(account), { ...ada, password });
  expect(await signIn("a loud evening")).toEqual({ success: false, error: "Invalid username or password" });
  expect(await other.evaluate(() => window.api.userAccount.getLocalSession())).toBeNull();
  expect(await signIn(ada.password)).toMatchObject({ success: true, user: { email: ada.email } });
  await elsewhere.close();
});
