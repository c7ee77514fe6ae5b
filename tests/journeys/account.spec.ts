import type { Page } from "playwright/test";
import { expect, openJournal, test } from "./journey";

const openAccount = async (page: Page) => {
  await page.goto("/#/settings");
  await page
    .getByRole("main")
    .getByRole("button", { name: /^(Login|Account)$/ })
    .click();
  return page.getByRole("dialog", { name: "User Account" });
};

test("an account made in one browser opens in another, with its password only, and goes for good", async ({
  page,
  browser,
}) => {
  await openJournal(page, "/");
  const account = await openAccount(page);
  await account.getByRole("tab", { name: "Register" }).click();
  await account.getByLabel("Username").fill("Ada");
  await account.getByLabel("Email").fill("ada@example.org");
  await account.getByLabel("Password", { exact: true }).fill("a quiet evening");
  await account.getByLabel("Confirm password").fill("a quiet evening");
  await account.getByRole("button", { name: "Create Account" }).click();
  await expect(account.getByText("Account created!")).toBeVisible();

  const elsewhere = await browser.newContext({ baseURL: new URL(page.url()).origin, locale: "en-GB" });
  const other = await elsewhere.newPage();
  await openJournal(other, "/");
  const same = await openAccount(other);
  const signIn = async (password: string) => {
    await same.getByLabel("Username").fill("ada@example.org");
    await same.getByLabel("Password", { exact: true }).fill(password);
    await same.getByRole("button", { name: "Sign In" }).click();
  };
  await signIn("a loud evening");
  await expect(same.getByText("Invalid username or password")).toBeVisible();
  await expect(same.getByRole("button", { name: "Sign In" })).toBeFocused();
  await signIn("a quiet evening");
  await expect(same.getByText("Successfully logged in!")).toBeVisible();

  // A lock hides the account; the next unlock has it again.
  await other.reload();
  await openJournal(other);
  await openAccount(other);
  await same.getByRole("button", { name: "Change Password" }).click();
  await same.getByLabel("Current password").fill("a quiet evening");
  await same.getByLabel("New password", { exact: true }).fill("a starry evening");
  await same.getByLabel("Confirm new password").fill("a starry evening");
  await same.getByRole("button", { name: "Change Password" }).click();
  await expect(same.getByText("Password changed successfully!")).toBeVisible();
  await expect(same.getByRole("button", { name: "Change Password" })).toBeFocused();

  // The first browser's session ended with the old password; the journal there goes on.
  await page.goto("/#/feed");
  await openAccount(page);
  await expect(account.getByRole("tab", { name: "Login" })).toBeVisible();

  await same.getByRole("button", { name: "Delete Account" }).click();
  await same.getByRole("button", { name: "Delete Account" }).click();
  await expect(same).toBeHidden();
  await openAccount(other);
  await signIn("a starry evening");
  await expect(same.getByText("Invalid username or password")).toBeVisible();
  await elsewhere.close();
});
