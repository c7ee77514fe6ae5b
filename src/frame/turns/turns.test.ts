import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openModals } from "#/ui/useModalFocus";
import { holdTurns, turns, wishTurn } from "./turns";

const settle = () => new Promise<void>((resolve) => queueMicrotask(resolve));
const current = async () => {
  await settle();
  return turns.get().current;
};

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
});
afterEach(() => {
  vi.useRealTimers();
});

test("one comes after another, in the order of the list, whoever asked first", async () => {
  const ends = [wishTurn("reflection"), wishTurn("achievement"), wishTurn("levelUp")];
  expect(await current()).toBe("levelUp");
  ends[2]?.();
  expect(await current()).toBe("achievement");
  // The next toast asks at once: what waits and stands before it comes first.
  const level = wishTurn("levelUp");
  ends[1]?.();
  const second = wishTurn("achievement");
  expect(await current()).toBe("levelUp");
  level();
  expect(await current()).toBe("achievement");
  second();
  expect(await current()).toBe("reflection");
  ends[0]?.();
  expect(await current()).toBeUndefined();
});

test("nothing begins over a greeting, an open dialog or somebody who writes; what has begun stays", async () => {
  const endGreeting = holdTurns("greeting");
  const end = wishTurn("achievement");
  expect(await current()).toBeUndefined();
  openModals.set({ count: 1 });
  endGreeting();
  expect(await current()).toBeUndefined();
  window.dispatchEvent(new Event("input"));
  openModals.set({ count: 0 });
  expect(await current()).toBeUndefined();
  vi.runAllTimers();
  expect(await current()).toBe("achievement");
  window.dispatchEvent(new Event("input"));
  expect(await current()).toBe("achievement");
  end();
  vi.runAllTimers();
});

test("the teaser makes way and comes back", async () => {
  const endTeaser = wishTurn("teaser");
  expect(await current()).toBe("teaser");
  const end = wishTurn("reward");
  expect(await current()).toBe("reward");
  end();
  expect(await current()).toBe("teaser");
  endTeaser();
});
