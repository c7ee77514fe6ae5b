import { appendFile, mkdir, mkdtemp, readdir, readFile, rename, rm, stat, writeFile } from "node:fs/promises";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";

/** The phone's file plugin over a temporary folder: as strict about folders as a phone is. */
const device = mkdtemp(join(tmpdir(), "quillaby-phone-"));

export const Directory = { Data: "DATA", Cache: "CACHE" };
export const Encoding = { UTF8: "utf8" };

interface Place {
  path: string;
  directory: string;
  recursive?: boolean;
}
type Content = Place & { data: string; encoding?: string };

const locate = async ({ path, directory }: Place) => join(await device, directory, path);
const bytesOf = ({ data, encoding }: Content) => Buffer.from(data, encoding ? "utf8" : "base64");

const plugin = {
  readFile: async (place: Place & { encoding?: "utf8" }) => ({
    data: (await readFile(await locate(place))).toString(place.encoding ?? "base64"),
  }),
  writeFile: async (content: Content) => {
    const path = await locate(content);
    if (content.recursive) await mkdir(dirname(path), { recursive: true });
    await writeFile(path, bytesOf(content));
  },
  appendFile: async (content: Content) => appendFile(await locate(content), bytesOf(content)),
  deleteFile: async (place: Place) => rm(await locate(place)),
  mkdir: async (place: Place) => {
    if (await stat(await locate(place)).catch(() => undefined)) throw new Error("Directory already exists");
    await mkdir(await locate(place), { recursive: true });
  },
  rmdir: async (place: Place) => {
    await stat(await locate(place));
    await rm(await locate(place), { recursive: true });
  },
  readdir: async (place: Place) => {
    const files = await readdir(await locate(place), { withFileTypes: true });
    return { files: files.map((file) => ({ name: file.name, type: file.isFile() ? "file" : "directory" })) };
  },
  rename: async ({ from, to, directory }: { from: string; to: string; directory: string }) => {
    const target = await locate({ path: to, directory });
    if (await stat(target).catch(() => undefined)) throw new Error("The item couldn't be moved: it exists");
    await rename(await locate({ path: from, directory }), target);
  },
  stat: async (place: Place) => ({ size: (await stat(await locate(place))).size }),
  getUri: async (place: Place) => ({ uri: `file://${await locate(place)}` }),
};

/** A phone answers in its own words. */
export const Filesystem = Object.fromEntries(
  Object.entries(plugin).map(([name, call]) => [
    name,
    async (options: never) => {
      try {
        return await (call as (options: never) => Promise<unknown>)(options);
      } catch (error) {
        const missing = (error as { code?: string }).code === "ENOENT";
        throw missing ? Object.assign(new Error("Missing"), { code: "OS-PLUG-FILE-0008" }) : error;
      }
    },
  ]),
);

export const emptyPhone = async () => rm(await device, { recursive: true, force: true });
