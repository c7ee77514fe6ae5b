import { afterEach, expect, test, vi } from "vitest";
import { sendWindowEvent } from "#/lib/events";
import { createMemoryFiles } from "../../tests/memoryFiles";

vi.mock("#/platform/files", async (original) => ({
  ...(await original<typeof import("#/platform/files")>()),
  dataFiles: createMemoryFiles().files,
  cacheFiles: createMemoryFiles().files,
}));

const { dataFiles } = await import("#/platform/files");
const { app } = await import("./app");
const { createEntriesBridge, db } = await import("./entries");
const { createEntriesStore } = await import("./entriesStore");

afterEach(() => void vi.restoreAllMocks());

test("what another window saves while all data are deleted goes, too", async () => {
  const otherWindow = createEntriesBridge(createEntriesStore(dataFiles));
  await otherWindow.createEntry({ content: "Before" });
  const clear = vi.spyOn(localStorage, "clear");
  const deleting = app.deleteAllData();
  // It hears of it when the local storage is empty.
  while (clear.mock.calls.length === 0) {
    await Promise.all([
      otherWindow.createEntry({ content: "Meanwhile" }),
      dataFiles.write("store/settings.json", '{"v":1,"savedAt":1,"data":{"userName":"Ada"}}'),
    ]);
  }
  expect(await deleting).toEqual({ ok: true });
  expect(await otherWindow.getAllEntries(true)).toEqual([]);
  expect(await dataFiles.list("store")).toEqual([]);
});

test("what couldn't be saved here doesn't come back when another window has deleted all data", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  await db.createEntry({ content: "Saved" });
  vi.spyOn(dataFiles, "write").mockRejectedValueOnce(new Error("The device is full"));
  await expect(db.createEntry({ content: "Not saved" })).rejects.toThrow("full");
  await createEntriesStore(dataFiles).erase();
  sendWindowEvent("hardReset");
  expect(await db.getAllEntries(true)).toEqual([]);
});
