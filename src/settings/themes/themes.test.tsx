import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { renderIn } from "../../../tests/inLanguage";
import { createMobileApi } from "#/bridge/mobileApi";
import { AppModeProvider } from "#/frame/appMode/AppModeProvider";
import { ThemeProvider } from "#/frame/theme/ThemeProvider";
import { AppModeSection } from "./AppModeSection";
import { ThemePicker } from "./ThemePicker";

beforeEach(() => {
  window.api = createMobileApi();
  location.hash = "#/settings";
});
afterEach(() => vi.restoreAllMocks());

test("the picker shows every theme, marks the current one and stores another", async () => {
  await renderIn("en", <ThemeProvider children={<ThemePicker />} />);
  await expect.element(page.getByRole("button", { name: "Classic" })).toHaveAttribute("aria-pressed", "true");
  expect(page.getByRole("button").elements()).toHaveLength(6);
  await page.getByRole("button", { name: "Forest" }).click();
  await expect.element(page.getByRole("button", { name: "Forest" })).toHaveAttribute("aria-pressed", "true");
  expect(await window.api.secureSettings.get("theme")).toBe("forest");
  expect(localStorage.getItem("changed_theme")).toBe("true");
});

test("a chosen app mode outlives the dialog, and holds once it is confirmed", async () => {
  await renderIn("en", <AppModeProvider children={<AppModeSection />} />);
  const open = page.getByRole("button", { name: "Change Mode" });
  const dialog = page.getByRole("dialog", { name: "Choose App Mode" });
  const confirm = dialog.getByRole("button", { name: "Change Mode" });
  await open.click();
  await expect.element(confirm).toBeDisabled();
  await dialog.getByRole("button", { name: "Minimal Mode" }).click();
  await dialog.getByRole("button", { name: "Cancel" }).click();
  expect(localStorage.getItem("quillaby_app_mode")).toBeNull();

  await open.click();
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  await confirm.click();
  await expect.element(confirm).toBeDisabled();
  expect(localStorage.getItem("quillaby_app_mode")).toBe("minimal");
  vi.runAllTimers();
  vi.useRealTimers();
  await vi.waitFor(() => expect(location.hash).toBe("#/"));
});

test("an app mode that can't be stored isn't taken, and the dialog says so", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await renderIn("en", <AppModeProvider children={<AppModeSection />} />);
  await page.getByRole("button", { name: "Change Mode" }).click();
  await page.getByRole("button", { name: "Minimal Mode" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Change Mode" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("This wasn't saved");
  await expect.element(page.getByText("Quillaby", { exact: true })).toBeVisible();
});
