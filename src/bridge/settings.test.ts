import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createMemoryFiles } from "../../tests/memoryFiles";
import { beginNewStart } from "../../tests/newStart";

let device: ReturnType<typeof createMemoryFiles>;

/** The module as a start of the page loads it. */
async function startPage() {
  beginNewStart({ dataFiles: device.files });
  return import("./settings");
}

beforeEach(() => {
  device = createMemoryFiles();
});
afterEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
});

test("settings come back when the web view loses its storage", async () => {
  const { settings } = await startPage();
  await settings.set({ language: "en", userName: "Ada" });
  await settings.set("avatarUrl", "owl");
  localStorage.clear();
  const restarted = await startPage();
  expect(await restarted.settings.get()).toMatchObject({ language: "en", userName: "Ada", avatarUrl: "owl" });

  // The browser's own "Delete browsing data" takes it from an open page.
  localStorage.clear();
  await restarted.settings.set({ lastSeenVersion: "2" });
  expect(await restarted.settings.get()).toMatchObject({ userName: "Ada", lastSeenVersion: "2" });
});

test("a backup's settings come back, too, and not those of the journal before it", async () => {
  await (await startPage()).settings.set({ userName: "Before", quotes: ["Old"] });
  localStorage.setItem("qb_settings", JSON.stringify({ userName: "Restored" }));
  await (await startPage()).settings.get();
  localStorage.clear();
  const found = await (await startPage()).settings.get();
  expect([found.userName, found.quotes]).toEqual(["Restored", undefined]);
});

test.each([
  ["a newer copy wins", { savedAt: 2000 }, "copy"],
  ["one of the same age doesn't", { savedAt: 1000 }, "local"],
  ["one without a time is ignored", { savedAt: "2000" }, "local"],
])("%s", async (_, time, userName) => {
  localStorage.setItem("qb_settings", JSON.stringify({ userName: "local" }));
  localStorage.setItem("qb_settings_saved_at", "1000");
  await device.files.write(
    "store/settings.json",
    JSON.stringify({ v: 1, ...time, data: { userName: "copy" } }),
  );
  const { settings } = await startPage();
  expect(await settings.get()).toMatchObject({ userName });
});

test("a refused write fails the change and leaves the old record", async () => {
  const { settings } = await startPage();
  await settings.set({ userName: "Ada" });
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  await expect(settings.set({ userName: "Bob" })).rejects.toThrow("full");
  expect(await settings.get()).toMatchObject({ userName: "Ada" });
});

test("named values stand beside each other", async () => {
  const { secureSettings } = await startPage();
  localStorage.setItem("qb_kv", JSON.stringify({ other: 1 }));
  expect(await secureSettings.get("theme")).toBeNull();
  await secureSettings.set("theme", "forest");
  expect(await secureSettings.get("theme")).toBe("forest");
  expect(JSON.parse(localStorage.getItem("qb_kv") ?? "")).toEqual({ other: 1, ss_theme: "forest" });
});
