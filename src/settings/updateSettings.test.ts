import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createMobileApi } from "#/bridge/mobileApi";
import { updateSettings } from "./updateSettings";

beforeEach(() => {
  window.api = createMobileApi();
  vi.spyOn(console, "error").mockReturnValue();
});
afterEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
});

test("a fresh install has exactly its defaults", async () => {
  expect(await window.api.settings.get()).toEqual({
    fontSize: 12,
    confirmDeleteAttachment: true,
    logoutOnMinimize: false,
    autoLogoutEnabled: false,
    autoLogoutMinutes: 15,
    spotifyEnabled: false,
    youtubeMusicEnabled: false,
    homeLocation: null,
  });
});

test("fifty writers at once lose nothing", async () => {
  const names = Array.from({ length: 50 }, (_, i) => `writer${i}`);
  await Promise.all(
    names.map((name, i) =>
      i % 2
        ? updateSettings({ [name]: i })
        : updateSettings(({ quotes = [] }) => ({ [name]: i, quotes: [...quotes, name] })),
    ),
  );
  const settings = await window.api.settings.get();
  expect(Object.keys(settings)).toEqual(expect.arrayContaining(names));
  expect(settings.quotes).toHaveLength(25);
});

test.each(["merges", "replaces"])(
  "a field is changed or removed, also when the host %s the record",
  async (host) => {
    let stored: Record<string, unknown> = { language: "en", userName: "Ada" };
    window.api = {
      settings: {
        get: async () => ({ ...stored }),
        set: async (record: object) => {
          stored = JSON.parse(
            JSON.stringify(host === "merges" ? { ...stored, ...record } : record),
          ) as typeof stored;
          return true;
        },
      },
    } as never;
    expect(await updateSettings({ psstMode: true, userName: undefined })).toEqual({
      language: "en",
      psstMode: true,
    });
    expect(stored).toEqual({ language: "en", psstMode: true });
  },
);

test("after a failed read nothing is written", async () => {
  const set = vi.fn();
  window.api = { settings: { get: () => Promise.reject(new Error("locked")), set } } as never;
  await expect(updateSettings({ psstMode: true })).rejects.toThrow("locked");
  expect(set).not.toHaveBeenCalled();
});
