import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { identify, MorphingText } from "./MorphingText";
import { ShineSweep } from "./ShineSweep";

// The tests run for people who want no motion; here it is what is looked at.
beforeEach(() => {
  vi.spyOn(window, "matchMedia").mockReturnValue({ matches: false } as MediaQueryList);
});

test("letters keep their identity from text to text, and an emoji is one of them", () => {
  const ids = (text: string) => identify(text).map(({ id }) => id);
  expect(ids("noon")).toEqual(["n-1", "o-1", "o-2", "n-2"]);
  expect(ids("ab").toSorted()).toEqual(ids("ba").toSorted());
  expect(identify("👩‍👧 é")).toHaveLength(3);
});

test("texts take turns; without a loop the last one stays", async () => {
  const seen: string[] = [];
  const { container } = await render(<MorphingText text={["one", "two", "three"]} holdDelay={60} />);
  const text = container.querySelector("[aria-label]");
  const watcher = new MutationObserver(() => seen.push(text?.getAttribute("aria-label") ?? ""));
  watcher.observe(container, { subtree: true, attributeFilter: ["aria-label"] });
  await expect.element(page.getByRole("img", { name: "three" })).toBeInTheDocument();
  await new Promise((resolve) => setTimeout(resolve, 200));
  watcher.disconnect();
  expect(seen).toEqual(["two", "three"]);
  // What faded out is gone from the page once it has faded.
  await expect.poll(() => text?.textContent).toBe("three");
});

test("a shared letter glides from its old place", async () => {
  const { rerender } = await render(<MorphingText data-testid="text" text="ab" />);
  const letters = () => Array.from(page.getByTestId("text").element().querySelectorAll("[data-letter]"));
  expect(letters().flatMap((letter) => letter.getAnimations())).toEqual([]);
  const [a] = letters();
  // Where they stand is looked up when the page has time.
  await new Promise((resolve) => requestIdleCallback(resolve));
  await rerender(<MorphingText data-testid="text" text="ba" />);
  expect(letters()[1]).toBe(a);
  expect(a?.getAnimations()).toHaveLength(1);
});

test("a line ends between words", async () => {
  await render(
    <MorphingText
      data-testid="text"
      text="quiet evenings"
      style={{ width: "5em", font: "20px monospace" }}
    />,
  );
  const letters = Array.from(page.getByTestId("text").element().querySelectorAll("[data-letter]"));
  const tops = letters.map((letter) => letter.getBoundingClientRect().top);
  expect(tops.map((top) => top === tops[0])).toEqual(letters.map((_, i) => i < "quiet".length));
});

test("light runs over its one child, whose own handlers come first", async () => {
  const calls: string[] = [];
  const sweep = (enable: boolean) => (
    <ShineSweep
      asChild
      loop
      duration={50}
      loopDelay={50}
      enable={enable}
      onMouseEnter={() => calls.push("outer")}
    >
      <button type="button" className="own" onMouseEnter={() => calls.push("own")}>
        Unlock
      </button>
    </ShineSweep>
  );
  const { rerender } = await render(sweep(true));
  const button = page.getByRole("button", { name: "Unlock" });
  const band = () => button.element().querySelector("span");
  const runs = new Set<Animation>();
  await vi.waitFor(() => {
    for (const run of band()?.getAnimations() ?? []) runs.add(run);
    expect(runs.size).toBeGreaterThan(1);
  });
  await rerender(sweep(false));
  expect(band()).toBeNull();
  await button.hover();
  expect(calls).toEqual(["own", "outer"]);
  await expect.element(button).toHaveClass("own");
});
