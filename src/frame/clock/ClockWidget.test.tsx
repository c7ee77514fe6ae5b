import { Profiler } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ClockWidget } from "./ClockWidget";
import { CLOCK_STYLES } from "./styles";

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setInterval", "clearInterval", "Date"],
    now: new Date("2026-05-04T09:05:07"),
  });
});
afterEach(() => vi.useRealTimers());

const clock = page.getByTitle("Uhr-Style ändern");

test("fourteen styles tell the time, and the chosen one stays", async () => {
  const first = await render(<ClockWidget />);
  await expect.element(clock).toHaveTextContent("09:05");
  await clock.click();
  await expect.poll(() => page.getByRole("button").elements().length).toBe(1 + CLOCK_STYLES.length);
  const telling = { minimal: "09:05:07", terminal: "$ 09:05:07" } as Record<string, string>;
  for (const { id, name } of CLOCK_STYLES) {
    const drawn = page.getByRole("button", { name, exact: true }).element().textContent;
    expect(drawn).toBe(name + (telling[id] ?? "09:05"));
  }
  await page.getByRole("button", { name: "Terminal" }).click();
  await expect.element(clock).toHaveTextContent("$ 09:05:07");
  await first.unmount();

  await render(<ClockWidget />);
  await expect.element(clock).toHaveTextContent("$ 09:05:07");
  localStorage.setItem("quillaby_clock_style", "sundial");
  const unknown = await render(<ClockWidget />);
  await expect.element(page.elementLocator(unknown.container)).toHaveTextContent("09:05");
  expect(localStorage.getItem("quillaby_clock_style")).toBe("sundial");
});

test("each second draws the clock and nothing around it", async () => {
  const around = vi.fn();
  const drawn = vi.fn();
  function Page() {
    around();
    return (
      <Profiler id="clock" onRender={drawn}>
        <ClockWidget />
      </Profiler>
    );
  }
  await render(<Page />);
  const before = around.mock.calls.length;
  vi.advanceTimersByTime(53_000);
  await expect.element(clock).toHaveTextContent("09:06");
  expect(around.mock.calls.length).toBe(before);
  expect(drawn.mock.calls.length).toBeGreaterThan(1);
});

test("the choice fits a narrow phone with the largest text", async () => {
  await page.viewport(320, 568);
  document.documentElement.style.setProperty("--base-font-size", "22px");
  await render(
    <div className="flex justify-end p-3">
      <ClockWidget />
    </div>,
  );
  await clock.click();
  expect(page.getByRole("group").element().getBoundingClientRect().left).toBeGreaterThanOrEqual(0);
  document.documentElement.style.removeProperty("--base-font-size");
});
