import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createMobileApi } from "#/bridge/mobileApi";
import "./psst.css";
import { PsstToggle } from "./PsstToggle";

beforeEach(() => {
  window.api = createMobileApi();
});

const masksOf = () =>
  ["secret", "open"].map((id) =>
    getComputedStyle(document.getElementById(id) as HTMLElement).getPropertyValue("-webkit-text-security"),
  );

test("what is written is masked by the button and by the keys, and stays so", async () => {
  await window.api.settings.set({ userName: "Ada", psstMode: "true" });
  const { unmount } = await render(
    <>
      <textarea id="secret" aria-label="Diary" />
      <div className="no-psst">
        <span id="open">Open</span>
        <PsstToggle />
      </div>
    </>,
  );
  const toggle = page.getByRole("button");
  await expect.element(toggle).toHaveAttribute("aria-pressed", "true");
  expect(masksOf()).toEqual(["disc", "none"]);

  await toggle.click();
  expect(masksOf()).toEqual(["none", "none"]);
  await vi.waitFor(async () =>
    expect(await window.api.settings.get()).toMatchObject({ userName: "Ada", psstMode: false }),
  );

  await page.getByLabelText("Diary").click();
  await userEvent.keyboard("{Control>}{Shift>}P{/Shift}{/Control}");
  expect(masksOf()).toEqual(["disc", "none"]);
  await expect.element(page.getByLabelText("Diary")).toHaveValue("");
  await vi.waitFor(async () => expect(await window.api.settings.get()).toMatchObject({ psstMode: true }));

  await unmount();
  expect(document.documentElement).not.toHaveClass("psst-mode");
});
