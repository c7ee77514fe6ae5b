import { expect, test, vi } from "vitest";
import { createMemoryFiles } from "../../tests/memoryFiles";

vi.mock("#/platform/files", async (original) => ({
  ...(await original<typeof import("#/platform/files")>()),
  dataFiles: createMemoryFiles().files,
}));

const held: { name: string }[] = [];
vi.stubGlobal("navigator", {
  locks: {
    request: async (_name: string, _options: unknown, task: () => unknown) => task(),
    query: async () => ({ held }),
  },
});

const { dataFiles } = await import("#/platform/files");
const { commitRestore, finishRestore } = await import("./backup/pendingRestore");
const { db } = await import("./entries");
const { files } = await import("./files");

test("nothing is written any more into a journal that a dead window's restore has replaced", async () => {
  await db.createEntry({ content: "Old" });
  await dataFiles.write("restore/store/entries.json", '[{"id":"a","content":"Restored"}]');
  await commitRestore(dataFiles, {}, []);
  held.push({ name: "quillaby:restore" });
  await db.createEntry({ content: "While it is put in place" });
  held.pop();
  await expect(db.createEntry({ content: "Lost" })).rejects.toThrow("restored journal");
  await expect(files.save("lost.jpg", new Uint8Array(3), "image/jpeg")).rejects.toThrow("restored journal");

  // What the page does when it begins anew.
  await finishRestore(dataFiles);
  await db.createEntry({ content: "New" });
  expect((await db.getAllEntries()).map(({ content }) => content).sort()).toEqual(["New", "Restored"]);
});
