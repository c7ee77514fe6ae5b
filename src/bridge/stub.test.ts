import { expect, test, vi } from "vitest";
import { mobileEventBus } from "./eventBus";
import { createMobileApi } from "./mobileApi";

type Calls = Record<string, (...args: unknown[]) => unknown>;

test("what a phone lacks answers something harmless", async () => {
  const bridge = createMobileApi();
  const updater = bridge.updater as unknown as Calls;
  const answers = {
    isReady: false,
    isready: undefined,
    canPlay: false,
    getAllTags: [],
    listBackups: [],
    searchNotes: [],
    getStatus: {},
    check: {},
    install: undefined,
    generateAuthOptions: undefined,
  };
  for (const [name, answer] of Object.entries(answers)) {
    expect(await updater[name]?.(), name).toEqual(answer);
  }
  expect("anything" in bridge).toBe(true);
  expect(updater.then, "an awaited stub stays a stub").toBeUndefined();
  expect(bridge.db).toBe(bridge.db);
  expect(bridge.tray).not.toBe(bridge.tray);
  expect(() => void bridge.resetJournal()).toThrow(TypeError);
  expect(bridge.build.isFeatureEnabled("AUTO_UPDATER")).toBe(false);
  expect(bridge.build.isFeatureEnabled("constructor")).toBe(true);
});

test("phone events reach their subscribers, host events never fire", () => {
  const { events } = createMobileApi();
  const locked = vi.fn();
  events.onLocked(() => {
    throw new Error("a broken listener");
  });
  const stop = events.onLocked(locked);
  events.onBlur(locked)();
  mobileEventBus.emit("app:locked");
  expect(locked).toHaveBeenCalledTimes(1);
  stop();
  mobileEventBus.emit("app:locked");
  expect(locked).toHaveBeenCalledTimes(1);
  mobileEventBus.clear("app:locked");
});
