import type { FileStore } from "#/platform/fileStore";

/** A device's files in memory. Several windows share one; `refuse` and `room` play a full device. */
export function createMemoryFiles() {
  const contents = new Map<string, { bytes: Uint8Array; revision: number }>();
  const state = { refuseWrites: false, refuseReads: false, room: Infinity };
  const used = () => Array.from(contents.values()).reduce((sum, { bytes }) => sum + bytes.length, 0);
  const soon = () => new Promise((resolve) => setImmediate(resolve));
  const bytesOf = (content: Uint8Array | string) =>
    typeof content === "string" ? new TextEncoder().encode(content) : content;

  const files: FileStore = {
    async read(path) {
      await soon();
      if (state.refuseReads) throw new Error("The device can't be read");
      return contents.get(path)?.bytes;
    },
    async readText(path) {
      const bytes = await files.read(path);
      return bytes && new TextDecoder().decode(bytes);
    },
    async write(path, content) {
      await soon();
      const bytes = bytesOf(content);
      // What is replaced goes once the new file is there.
      const isFull = state.refuseWrites || (state.room < Infinity && used() + bytes.length > state.room);
      if (isFull) throw new Error("The device is full");
      contents.set(path, { bytes, revision: (contents.get(path)?.revision ?? 0) + 1 });
    },
    async writeAll(all) {
      for (const [path, content] of all) await files.write(path, content);
    },
    async append(path, content) {
      const before = contents.get(path)?.bytes ?? new Uint8Array();
      await files.write(path, new Uint8Array([...before, ...content]));
    },
    delete: async (path) => contents.delete(path),
    async move(from, to) {
      const file = contents.get(from);
      if (!file) throw new Error(`No such file: ${from}`);
      await files.write(to, file.bytes);
      contents.delete(from);
    },
    async moveAll(moves) {
      for (const [from, to] of moves) await files.move(from, to);
    },
    list: async (folder) =>
      [...contents.keys()]
        .filter((path) => path.startsWith(`${folder}/`))
        .map((path) => path.slice(folder.length + 1))
        .filter((name) => !name.includes("/")),
    async removeFolder(folder) {
      for (const path of contents.keys()) if (path.startsWith(`${folder}/`)) contents.delete(path);
    },
    size: async (path) => contents.get(path)?.bytes.length,
    revision: async (path) => contents.get(path)?.revision ?? 0,
  };
  return { files, state };
}
