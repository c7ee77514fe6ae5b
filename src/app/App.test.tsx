import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createMobileApi } from "#/bridge/mobileApi";
import { mobileEventBus } from "#/bridge/eventBus";
import { LanguageProvider } from "#/i18n/LanguageProvider";
import { Dialog } from "#/ui/Dialog";
import { AppModeProvider } from "#/frame/appMode/AppModeProvider";
import { App } from "./App";

const PASSWORD = "evening light";

beforeEach(async () => {
  document.body.className = "mobile-web";
  window.api = createMobileApi();
  await window.api.security.setPassword(PASSWORD);
  location.hash = "#/safe";
});

function SafeWindow() {
  return (
    <>
      <input aria-label="Secret" />
      <Dialog label="Note">A secret note</Dialog>
    </>
  );
}

const openApp = () =>
  render(
    <LanguageProvider>
      <AppModeProvider>
        <App SafeWindow={SafeWindow} />
      </AppModeProvider>
    </LanguageProvider>,
  );

const protectSafe = (isProtected: boolean) => {
  const answer = { passwordEnabled: isProtected, passwordHash: isProtected ? "hash" : null };
  const { safe } = window.api;
  Object.assign(window.api, { safe: { ...safe, getSafeSettings: async () => answer } });
};

const lock = () => page.getByPlaceholder(/^Passwor[dt]$/);

test("an unprotected Safe asks for the journal's lock first", async () => {
  protectSafe(false);
  await openApp();
  await expect.element(lock()).toBeVisible();
  expect(page.getByText("A secret note").query()).toBeNull();
  await lock().fill(PASSWORD);
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("A secret note")).toBeVisible();
});

test("a protected Safe opens beside the locked journal, and goes under the lock as it is", async () => {
  protectSafe(true);
  await openApp();
  await expect.element(page.getByText("A secret note")).toBeVisible();
  const secret = page.getByLabelText("Secret").element() as HTMLInputElement;
  secret.value = "half a word";

  mobileEventBus.emit("app:locked");
  await expect.element(lock()).toBeVisible();
  await expect.element(page.getByText("A secret note")).not.toBeInTheDocument();
  await lock().fill(PASSWORD);
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("A secret note")).toBeVisible();
  expect(secret.isConnected && secret.value).toBe("half a word");
});
