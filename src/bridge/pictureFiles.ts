import { bytesToHex } from "#/lib/bytes";
import { splitAtPictures } from "#/lib/picturesInText";
import { someAtATime } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";

/** What stands in a stored text for a picture, and the name of the picture's file. */
const NAME = /(picture-[0-9a-f]{64})/;
const ALL_NAMES = new RegExp(NAME, "g");
/** Damaged lists are kept under such names. */
const SET_ASIDE = "entries.corrupt-";
const SHORTEST = "picture-".length + 64;

export const isPictureFile = (name: string): boolean => name.length === SHORTEST && NAME.test(name);

export const pictureNamesIn = (text: string): string[] => text.match(ALL_NAMES) ?? [];

/** A whole text, cut at its pictures and at words that look like the name of one: every second part is such. */
const cutAtPictures = (text: string): string[] =>
  splitAtPictures(text, SHORTEST).flatMap((part, i) => (i % 2 === 0 ? part.split(NAME) : [part]));

/** The pictures of a whole text, in the order in which `pictureNamesIn` finds their names in the stored one. */
export const picturesIn = (text: string): string[] => cutAtPictures(text).filter((_, i) => i % 2 === 1);

async function nameOf(content: string): Promise<string> {
  const digest = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(content));
  return `picture-${bytesToHex(new Uint8Array(digest))}`;
}

/**
 * The pictures of the journal's texts, each in a file of its own. Words that merely look like the name of
 * one are kept the same way, so that every text comes back as it was. Nothing of them is remembered here:
 * the texts hold them, and a second time they would take as much memory again.
 */
export function createPictureFiles(files: FileStore, folder: string) {
  /**
   * Names whose files were gone or couldn't be read. Texts that were read then hold the name, and keep it for the
   * case that the file comes back, also when it has done so for another text.
   */
  const missing = new Set<string>();

  return {
    /** The text as it is stored. */
    async shortened(text: string): Promise<string> {
      const names = cutAtPictures(text).map(async (part, i, parts) => {
        // As an image's address nobody types a name: a window that has died since couldn't read the picture.
        const isMissing = missing.has(part) || (isPictureFile(part) && parts[i - 1]?.endsWith(' src="'));
        return i % 2 === 0 || isMissing ? part : nameOf(part);
      });
      return (await Promise.all(names)).join("");
    },

    /** Reads pictures by their names, and leaves out what is gone. Those that can't be read go into `unreadable`. */
    async read(wanted: Iterable<string>, unreadable: Set<string>): Promise<Map<string, string>> {
      const contents = new Map<string, string>();
      await someAtATime(wanted, async (name) => {
        const content = await files.readText(`${folder}/${name}`).catch((error: unknown) => {
          console.error(`${name} can't be read:`, (error as Error).message);
          unreadable.add(name);
          return undefined;
        });
        if (content === undefined) missing.add(name);
        else contents.set(name, content);
      });
      return contents;
    },

    async write(contents: ReadonlyMap<string, string>): Promise<void> {
      const paths = Array.from(contents, ([name, content]) => [`${folder}/${name}`, content] as const);
      if (paths.length > 0) await files.writeAll(paths);
    },
  };
}

/** A stored text as it was written. */
export const withPictures = (text: string, contents: ReadonlyMap<string, string>): string =>
  text
    .split(NAME)
    .reduce((joined, part, i) => joined + (i % 2 === 0 ? part : (contents.get(part) ?? part)), "");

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
