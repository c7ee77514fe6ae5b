import { bytesToHex } from "#/lib/bytes";
import { splitAtPictures } from "#/lib/picturesInText";
import type { FileStore } from "#/platform/fileStore";

/** What stands in a stored text for a picture, and the name of the picture's file. */
const NAME = /(picture-[0-9a-f]{64})/;
const ALL_NAMES = new RegExp(NAME, "g");
/** Damaged lists are kept under such names. */
const SET_ASIDE = "entries.corrupt-";
const SHORTEST = "picture-".length + 64;

export const isPictureFile = (name: string): boolean => name.length === SHORTEST && NAME.test(name);

export const pictureNamesIn = (text: string): string[] => text.match(ALL_NAMES) ?? [];

async function nameOf(content: string): Promise<string> {
  const digest = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(content));
  return `picture-${bytesToHex(new Uint8Array(digest))}`;
}

/**
 * The pictures of the journal's texts, each in a file of its own. Words that merely look like the name of
 * one are kept the same way, so that every text comes back as it was.
 */
export function createPictureFiles(files: FileStore, folder: string) {
  const contents = new Map<string, string>();
  const names = new Map<string, string>();
  /** Names whose files are gone. They stay in their texts, for the case that the file comes back. */
  const missing = new Set<string>();

  const keep = (name: string, content: string) => {
    contents.set(name, content);
    names.set(content, name);
  };

  async function shorten(content: string): Promise<string> {
    if (missing.has(content)) return content;
    const known = names.get(content);
    if (known) return known;
    const name = await nameOf(content);
    keep(name, content);
    return name;
  }

  return {
    /** The text as it is stored. */
    async shortened(text: string): Promise<string> {
      const parts = splitAtPictures(text, SHORTEST).flatMap((part, i) =>
        i % 2 === 0 ? part.split(NAME) : [part],
      );
      // Each split leaves the words between two pictures or names in the even places.
      return (await Promise.all(parts.map(async (part, i) => (i % 2 === 0 ? part : shorten(part))))).join("");
    },

    /** Reads those that aren't known yet, all at once. */
    async load(wanted: string[]): Promise<void> {
      const lacking = new Set(wanted.filter((name) => !contents.has(name)));
      await Promise.all(
        Array.from(lacking, async (name) => {
          const content = await files.readText(`${folder}/${name}`).catch((error: unknown) => {
            console.error(`${name} can't be read:`, (error as Error).message);
            return undefined;
          });
          if (content === undefined) missing.add(name);
          else {
            missing.delete(name);
            keep(name, content);
          }
        }),
      );
    },

    /** The text as it was written. */
    whole: (text: string): string =>
      text
        .split(NAME)
        .reduce((joined, part, i) => joined + (i % 2 === 0 ? part : (contents.get(part) ?? part)), ""),

    /** Names without a content are those of missing files. */
    async write(wanted: readonly string[]): Promise<void> {
      const there = wanted.flatMap((name) => {
        const content = contents.get(name);
        return content === undefined ? [] : [[`${folder}/${name}`, content] as const];
      });
      if (there.length > 0) await files.writeAll(there);
    },
  };
}

/** Deletes pictures that nothing names: those given, or all that lie there. Damaged lists keep theirs. */
export async function deletePictures(
  files: FileStore,
  folder: string,
  needed: ReadonlySet<string>,
  given?: ReadonlySet<string>,
): Promise<void> {
  const isSpare = (name: string) => isPictureFile(name) && !needed.has(name);
  if (given && !Array.from(given).some(isSpare)) return;
  const lying = await files.list(folder);
  const spare = new Set([...(given ?? lying)].filter(isSpare));
  for (const name of lying.filter((other) => other.startsWith(SET_ASIDE))) {
    for (const kept of pictureNamesIn((await files.readText(`${folder}/${name}`)) ?? "")) spare.delete(kept);
  }
  for (const name of spare) await files.delete(`${folder}/${name}`);
}
