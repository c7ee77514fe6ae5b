import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createMemoryFiles } from "../../../tests/memoryFiles";

/** A device with its own files and local storage; `start` loads the page on it. */
function createDevice() {
  const { files, state } = createMemoryFiles();
  const texts = new Map<string, string>();
  return {
    files,
    state,
    start: async () => {
      vi.resetModules();
      vi.doMock("#/platform/files", async (original) => ({
        ...(await original<typeof import("#/platform/files")>()),
        dataFiles: files,
      }));
      vi.stubGlobal("localStorage", {
        getItem: (key: string) => texts.get(key) ?? null,
        setItem: (key: string, text: string) => void texts.set(key, text),
        removeItem: (key: string) => void texts.delete(key),
        clear: () => texts.clear(),
      });
      const [{ db }, build, restore] = await Promise.all([
        import("../entries"),
        import("./buildBackupFile"),
        import("./restoreBackup"),
      ]);
      return { db, ...build, ...restore };
    },
    texts,
  };
}

beforeEach(() => void vi.spyOn(console, "error").mockReturnValue());
afterEach(() => vi.restoreAllMocks());

test("a journal comes over to a second device", async () => {
  const first = createDevice();
  const a = await first.start();
  await a.db.createEntry({ id: "a", content: 'Zoë "🌿" \\' });
  await first.files.write('media/ä "x".jpg', new Uint8Array(100_000).fill(7));
  first.texts.set("qb_level", "{}");
  const { bytes } = await a.buildBackupFile("pw", {}, () => undefined);
  const second = createDevice();
  const b = await second.start();
  await second.files.write("media/old.jpg", "old");
  expect(await b.restoreBackupPayload(bytes, "pw", () => undefined)).toMatchObject({ success: true });
  expect(await b.db.getAllEntries()).toHaveLength(1);
  expect(await second.files.list("media")).toEqual(['ä "x".jpg']);
  expect(await second.files.read('media/ä "x".jpg')).toEqual(new Uint8Array(100_000).fill(7));
});
