import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createMobileApi } from "#/bridge/mobileApi";
import { SetAside } from "#/frame/SetAside";
import { LanguageProvider } from "#/i18n/LanguageProvider";
import { SafeWindow } from "../window/SafeWindow";

const KEY = "quillaby_safe_tour_completed";
const button = (name: string) => page.getByRole("button", { name, exact: true });

beforeEach(async () => {
  document.body.className = "mobile-web";
  localStorage.setItem("language", "en");
  window.api = createMobileApi();
  await window.api.safe.resetSafe();
});

const openSafe = () =>
  render(
    <LanguageProvider>
      <SetAside isAside={false}>
        <SafeWindow />
      </SetAside>
    </LanguageProvider>,
  );

test.each([390, 1100])("seven steps, each at what it is about, %i px wide", async (width) => {
  await page.viewport(width, 800);
  await openSafe();
  await expect.element(button("Yes, start the tour")).toBeVisible();
  // The question about what is typed comes before the tour takes the window over.
  await button("New Note").click();
  await page.getByPlaceholder("Title...").fill("half a thought");
  await button("Yes, start the tour").click();
  await button("Stay").click();
  await expect.element(page.getByPlaceholder("Title...")).toHaveValue("half a thought");
  await button("Yes, start the tour").click();
  await button("Discard").click();

  const targets = [
    "welcome",
    "new-note-button",
    "whatsapp-import",
    "note-card",
    "note-actions",
    "settings-button",
    "welcome",
  ];
  for (const [i, target] of targets.entries()) {
    await expect.element(page.getByText(`${i + 1}/7`, { exact: true })).toBeVisible();
    // The ring arrives there.
    await vi.waitFor(() => {
      const place = document.querySelector(`[data-safe-tour="${target}"]`)!.getBoundingClientRect();
      expect(place.width, target).toBeGreaterThan(0);
      const ring = document.querySelector("[data-tour-overlay] .border-blue-500")!.getBoundingClientRect();
      expect(Math.abs(ring.left + 8 - place.left), target).toBeLessThan(3);
      expect(Math.abs(ring.top + 8 - place.top), target).toBeLessThan(3);
    });
    expect(button("Back").elements()).toHaveLength(i === 0 ? 0 : 1);
    expect(localStorage.getItem(KEY)).toBeNull();
    await button(i === 6 ? "Done" : "Next").click();
  }
  await expect.element(page.getByText("7/7")).not.toBeInTheDocument();
  expect(localStorage.getItem(KEY)).toBe("true");
});

test("whoever declines isn't asked again", async () => {
  await page.viewport(1100, 800);
  const { unmount } = await openSafe();
  await button("No, thanks").click();
  expect(localStorage.getItem(KEY)).toBe("true");
  await unmount();
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  await openSafe();
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  await expect.element(button("New Note")).toBeVisible();
  expect(button("No, thanks").elements()).toEqual([]);
});
