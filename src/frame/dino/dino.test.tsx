/*
 * Checks the tap counter without drawing anything, then a drawn dino's speech bubble on a faked
 * clock.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { petTheDino } from "./petTheDino";
import { PixelDino } from "./PixelDino";

test("all dinos share one count, and some taps earn something", () => {
  const unlock = vi.fn();
  // Text that is no number counts as zero, so the eleven taps count 1 to 11 and earn at 1, 5 and
  // 10.
  localStorage.setItem("dino_pet_count", "many");
  for (let tap = 1; tap <= 11; tap++) petTheDino(unlock);
  expect(unlock.mock.calls).toEqual([["pet_the_dino"], ["dino_friend"], ["dino_bff"]]);
  expect(localStorage.getItem("dino_pet_count")).toBe("11");
});

test("a tapped dino speaks for two seconds", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const onClick = vi.fn();
  await render(<PixelDino onClick={onClick} speechBubble="So leer hier :(" />);
  (page.getByRole("button").element() as HTMLElement).click();
  // The bubble is in the document all the time; the role query skips it while it is `aria-hidden`.
  await vi.waitFor(() => expect(page.getByRole("status").elements()).toHaveLength(1));
  expect(onClick).toHaveBeenCalledOnce();
  vi.advanceTimersByTime(2000);
  await vi.waitFor(() => expect(page.getByRole("status").elements()).toHaveLength(0));
  vi.useRealTimers();
});
