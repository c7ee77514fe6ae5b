import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import type { Page } from "playwright/test";
import { expect, test } from "./journey";

const button = (page: Page, name: string) => page.getByRole("button", { name });
const passwordField = (page: Page) => page.getByLabel("Password", { exact: true });

async function expectOpen(page: Page) {
  await expect
    .poll(() => page.evaluate(() => document.querySelector('form input, [role="application"]')))
    .toBeNull();
  await expect(button(page, "Unlock")).toHaveCount(0);
}

/** A journal with a password; what else it has is set through the bridge, as the settings do. */
async function startLocked(page: Page, prepare: () => Promise<unknown>) {
  await page.goto("/");
  await expect(button(page, "Set password")).toBeVisible();
  await page.evaluate(() => window.api.security.setPassword("first snow"));
  await page.evaluate(prepare);
  await page.reload();
}

test("where the browser refuses all storage, the page says so", async ({ page }) => {
  await page.addInitScript(() => {
    const get = () => {
      throw new DOMException("The operation is insecure.", "SecurityError");
    };
    Object.defineProperty(window, "localStorage", { get });
  });
  await page.goto("/");
  await expect(page.getByText("Allow cookies and site data")).toBeVisible();
});

test.describe("on a phone", () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true });

  test("a first password, by keyboard alone, opens the journal again after a reload", async ({ page }) => {
    await page.goto("/");
    await expect(passwordField(page)).toBeFocused();
    await page.keyboard.type("first snow");
    await page.keyboard.press("Tab");
    await page.keyboard.press("Tab");
    await expect(page.getByLabel("Confirm password")).toBeFocused();
    await page.keyboard.type("first snow");
    await page.keyboard.press("Enter");
    await expectOpen(page);

    await page.reload();
    await expect(passwordField(page)).toBeFocused();
    await page.keyboard.type("first snow");
    await page.keyboard.press("Enter");
    await expectOpen(page);
  });

  test("a pattern is drawn with a finger", async ({ page, context }) => {
    await startLocked(page, () => window.api.security.setPatternLock([0, 1, 2, 5]));
    await button(page, "Use pattern").tap();
    const grid = page.getByRole("application");
    await expect(grid).toBeVisible();
    await grid.evaluate((element) =>
      Promise.all((element.closest("[role=dialog]")?.getAnimations() ?? []).map(({ finished }) => finished)),
    );
    const { x, y } = (await grid.boundingBox()) ?? { x: 0, y: 0 };
    const finger = await context.newCDPSession(page);
    const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...at: [number, number][]) =>
      finger.send("Input.dispatchTouchEvent", {
        type,
        touchPoints: at.map(([dx, dy]) => ({ x: x + dx, y: y + dy })),
      });
    await touch("touchStart", [48, 48]);
    for (const at of [
      [90, 50],
      [118, 52],
      [170, 48],
      [190, 50],
      [192, 100],
      [190, 118],
    ] as const) {
      await touch("touchMove", [at[0], at[1]]);
    }
    await touch("touchEnd");
    await expectOpen(page);
  });
});

test("five wrong passwords lock for a minute, which a reload doesn't shorten", async ({ page }) => {
  await page.clock.install();
  await startLocked(page, () => window.api.settings.set({ loginLockoutEnabled: true }));
  for (let failures = 0; failures < 5; failures++) {
    await passwordField(page).fill("last snow");
    await button(page, "Unlock").click();
    await expect(passwordField(page)).toHaveValue("");
  }
  await expect(page.getByRole("timer")).toHaveText(/^(01:00|00:[2-5]\d)$/);
  await page.clock.fastForward(20_000);
  await page.reload();
  await expect(page.getByRole("timer")).toHaveText(/^00:[0-4]\d$/);
  await expect(button(page, "Unlock")).toBeDisabled();
  await page.clock.fastForward(60_000);
  await expect(page.getByText("5 failed attempts")).toBeVisible();
  await passwordField(page).fill("first snow");
  await page.keyboard.press("Enter");
  await expectOpen(page);
});

test("a code of the authenticator opens, an old one doesn't, and a backup code opens once", async ({
  page,
}) => {
  // The table of RFC 6238 names the code of this second: 005924.
  await page.clock.install({ time: 1234567890_000 });
  await startLocked(page, async () => {
    const secret = "GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ";
    const { backups = [] } = await window.api.twofactor.confirmEnable(secret, "005924");
    sessionStorage.setItem("backup", backups[0] ?? "");
  });
  const askForCode = async () => {
    await passwordField(page).fill("first snow");
    await page.keyboard.press("Enter");
  };
  const enterBackupCode = async () => {
    await askForCode();
    await button(page, "Use a backup code").click();
    await page
      .getByLabel("Backup code")
      .fill(await page.evaluate(() => sessionStorage.getItem("backup") ?? ""));
    await page.keyboard.press("Enter");
  };
  await askForCode();
  await page.getByLabel("6-digit code").fill("050471");
  await button(page, "Verify").click();
  await expect(page.getByText("Wrong password")).toBeVisible();
  await page.getByLabel("6-digit code").fill("005924");
  await button(page, "Verify").click();
  await expectOpen(page);

  await page.reload();
  await enterBackupCode();
  await expectOpen(page);
  await page.reload();
  await enterBackupCode();
  await expect(page.getByText("Wrong password")).toBeVisible();
});

const axe = readFile(createRequire(import.meta.url).resolve("axe-core/axe.min.js"), "utf8");

for (const theme of ["classic", "light"]) {
  test(`the lock screen can be read by everybody (${theme})`, async ({ page }) => {
    await page.emulateMedia({ reducedMotion: "reduce" });
    await page.addInitScript((id) => localStorage.setItem("quillaby_theme", id), theme);
    await page.goto("/");
    await expect(button(page, "Import")).toBeVisible();
    await page.evaluate(await axe);
    const findings = await page.evaluate(async () => {
      const { axe } = window as unknown as { axe: typeof import("axe-core") };
      const { violations } = await axe.run("main");
      return violations.map(({ id, nodes }) => `${id}: ${nodes.map(({ html }) => html).join(" ")}`);
    });
    expect(findings).toEqual([]);
  });
}
