import { Directory, Encoding, Filesystem } from "@capacitor/filesystem";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import type { FileStore } from "./fileStore";

/** A file is first written beside its place, then put there: a phone that dies in between keeps one of both. */
const COMING = ".new";

const isMissing = (error: unknown) => {
  const { code, message } = error as { code?: string; message?: string };
  return code === "OS-PLUG-FILE-0008" || /does not exist|no such file|not found/i.test(message ?? "");
};

const folderOf = (path: string) => path.slice(0, path.lastIndexOf("/") + 1);

async function unlessMissing<T>(work: Promise<T>): Promise<T | undefined> {
  try {
    return await work;
  } catch (error) {
    if (isMissing(error)) return undefined;
    throw error;
  }
}

/** Files of the phone shell. There is one window, so a count kept in memory serves as the revision. */
export function phoneFiles(area: "data" | "cache"): FileStore {
  const directory = area === "data" ? Directory.Data : Directory.Cache;
  const writes = new Map<string, number>();
  const at = (path: string) => ({ path, directory });

  const read = async (path: string) => {
    const file = await unlessMissing(Filesystem.readFile(at(path)));
    if (!file) return undefined;
    return typeof file.data === "string"
      ? base64ToBytes(file.data)
      : new Uint8Array(await file.data.arrayBuffer());
  };

  /** As text at once: a long list as base64 takes a third more memory, and time to decode. */
  const readText = async (path: string) => {
    const file = await unlessMissing(Filesystem.readFile({ ...at(path), encoding: Encoding.UTF8 }));
    return typeof file?.data === "object" ? file.data.text() : file?.data;
  };

  const move = async (from: string, to: string) => {
    if (folderOf(from) !== folderOf(to)) {
      // Refused when it is there.
      await Filesystem.mkdir({ ...at(folderOf(to)), recursive: true }).catch(() => undefined);
    }
    const rename = () => Filesystem.rename({ from, to, directory, toDirectory: directory });
    try {
      await rename();
    } catch (error) {
      // Some systems refuse to rename over a file that is there.
      if (isMissing(error)) throw error;
      await unlessMissing(Filesystem.deleteFile(at(to)));
      await rename();
    }
    writes.set(to, (writes.get(to) ?? 0) + 1);
  };

  const isThere = async (path: string) => (await unlessMissing(Filesystem.stat(at(path)))) !== undefined;

  const write = async (path: string, content: Uint8Array | string) => {
    // A phone that died before the move has left the only copy there.
    if ((await isThere(path + COMING)) && !(await isThere(path))) await move(path + COMING, path);
    await Filesystem.writeFile({
      ...at(path + COMING),
      recursive: true,
      ...(typeof content === "string"
        ? { data: content, encoding: Encoding.UTF8 }
        : { data: bytesToBase64(content) }),
    });
    await move(path + COMING, path);
  };

  return {
    read: async (path) => (await read(path)) ?? (await read(path + COMING)),
    readText: async (path) => (await readText(path)) ?? (await readText(path + COMING)),
    write,
    writeAll: async (all) => {
      for (const [path, content] of all) await write(path, content);
    },
    append: async (path, content) => {
      await Filesystem.appendFile({ ...at(path), data: bytesToBase64(content) });
    },
    delete: async (path) => {
      await unlessMissing(Filesystem.deleteFile(at(path + COMING)));
      return (await unlessMissing(Filesystem.deleteFile(at(path)).then(() => true))) ?? false;
    },
    move,
    moveAll: async (moves) => {
      for (const [from, to] of moves) await move(from, to);
    },
    list: async (folder) => {
      const found = await unlessMissing(Filesystem.readdir(at(folder)));
      return (found?.files ?? [])
        .filter((file) => file.type === "file" && !file.name.endsWith(COMING))
        .map((file) => file.name);
    },
    removeFolder: async (folder) => {
      await unlessMissing(Filesystem.rmdir({ ...at(folder), recursive: true }));
    },
    size: async (path) => (await unlessMissing(Filesystem.stat(at(path))))?.size,
    revision: async (path) => {
      const info = await unlessMissing(Filesystem.stat(at(path)));
      return info ? 1 + (writes.get(path) ?? 0) : 0;
    },
  };
}
