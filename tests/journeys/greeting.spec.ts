import { expect, test } from "./journey";

test("a new user gives a name, is greeted by it, and is then offered the tour", async ({
  page,
  desktopHost,
}) => {
  await desktopHost.install();
  await page.goto("/");
  const passwords = page.locator('input[type="password"]');
  await passwords.first().waitFor();
  for (const field of await passwords.all()) await field.fill("evening light");
  await passwords.last().press("Enter");

  await page.getByLabel("What should I call you?").fill("Ada");
  await page.keyboard.press("Enter");
  await expect(page.getByRole("dialog").getByText("Ada")).toBeVisible();
  const offer = page.getByRole("button", { name: "Yes, start the tour" });
  await expect(offer).toBeHidden();
  // The version's news come first, and keep the offer waiting.
  await page.getByRole("button", { name: "Let's go!" }).click();
  await expect(page.getByRole("heading", { name: "Quillaby", exact: true })).toBeFocused();
  await expect(offer).toBeVisible();

  // The offer steps aside for whoever writes and for every question, and comes back.
  await page
    .getByRole("main")
    .getByRole("link", { name: /New Entry/ })
    .click();
  await page.getByRole("button", { name: "No, later" }).click();
  await page.getByRole("button", { name: "Decide later" }).click();
  await expect(offer).toBeHidden();
  await page.getByRole("link", { name: /^Home/ }).click();
  await expect(offer).toBeVisible();

  await page.reload();
  await passwords.fill("evening light");
  await passwords.press("Enter");
  await expect(page.getByRole("dialog").getByText("Ada")).toBeVisible();
});
