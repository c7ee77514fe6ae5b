import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { onWindowEvent } from "#/lib/events";

const shell = vi.hoisted(() => ({
  isPhone: true,
  becomeActive: undefined as unknown as (state: { isActive: boolean }) => void,
}));
vi.mock("@capacitor/core", () => ({ Capacitor: { isNativePlatform: () => shell.isPhone } }));
vi.mock("@capacitor/app", () => ({
  App: {
    addListener: async (_: string, listener: typeof shell.becomeActive) => {
      shell.becomeActive = listener;
    },
  },
}));
const bundleUpdater = {
  notifyAppReady: vi.fn(async () => undefined),
  download: vi.fn(async ({ version }: { version: string }) => ({ id: `id-${version}` })),
  next: vi.fn(async () => undefined),
  set: vi.fn(async () => undefined),
};
vi.mock("./bundleUpdater", () => ({ bundleUpdater }));

let offered: unknown;
const ask = vi.fn(async () => Response.json(offered));
const announced = vi.fn();
let stopListening = () => undefined as void;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.resetModules();
  vi.clearAllMocks();
  localStorage.clear();
  shell.isPhone = true;
  vi.stubGlobal("fetch", ask);
  stopListening = onWindowEvent("quillaby:ota-update-ready", announced);
});
afterEach(() => {
  stopListening();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const start = async () => {
  const updater = await import("./otaUpdater");
  await updater.installOtaUpdater();
  return updater;
};

test("newer pages are fetched once, announced, and taken when asked", async () => {
  offered = { version: "2", url: "https://example.org/2.zip" };
  const { applyPendingOtaBundle, getStoredOtaBundleVersion } = await start();
  expect(bundleUpdater.next).toHaveBeenCalledWith({ id: "id-2" });
  expect(announced).toHaveBeenCalledWith({ version: "2" });
  expect(getStoredOtaBundleVersion()).toBe("2");
  applyPendingOtaBundle();
  applyPendingOtaBundle();
  await vi.waitFor(() => expect(bundleUpdater.set).toHaveBeenCalledWith({ id: "id-2" }));
  expect(bundleUpdater.set).toHaveBeenCalledTimes(1);

  shell.becomeActive({ isActive: true });
  expect(ask).toHaveBeenCalledTimes(1);
  vi.setSystemTime(Date.now() + 61_000);
  shell.becomeActive({ isActive: false });
  shell.becomeActive({ isActive: true });
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2));
  expect(bundleUpdater.download).toHaveBeenCalledTimes(1);
});

test.each([
  [{ version: "2" }],
  [{ version: 2, url: "https://example.org/2.zip" }],
  [{ version: "2", url: "http://example.org/2.zip" }],
  [{ version: "2", url: "file:///2.zip" }],
])("%j is not fetched", async (answer) => {
  offered = answer;
  await start();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(bundleUpdater.download).not.toHaveBeenCalled();
});

test("a failed download is tried again", async () => {
  offered = { version: "2", url: "https://example.org/2.zip" };
  bundleUpdater.next.mockRejectedValueOnce(new Error("full"));
  const { getStoredOtaBundleVersion } = await start();
  expect(getStoredOtaBundleVersion()).toBeNull();
  expect(announced).not.toHaveBeenCalled();
  vi.setSystemTime(Date.now() + 61_000);
  shell.becomeActive({ isActive: true });
  await vi.waitFor(() => expect(announced).toHaveBeenCalledTimes(1));
});

test("a browser never asks", async () => {
  shell.isPhone = false;
  await start();
  expect(ask).not.toHaveBeenCalled();
});
