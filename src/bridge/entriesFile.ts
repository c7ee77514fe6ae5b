import type { JournalEntry } from "#/journal/entry";
import type { FileStore } from "#/platform/fileStore";
import { readEntries, readEntry } from "./readEntry";
import { createPictureFiles, deletePictures, pictureNamesIn } from "./pictureFiles";

/** A record as it stands in the file, and the pictures that it names. */
interface Line {
  text: string;
  pictures: string[];
}

/**
 * Entries as a JSON list with a record on each line, and the pictures of their texts in files beside it.
 * What hasn't changed since it was read or written isn't parsed, turned into text or written again.
 */
export function createEntriesFile(files: FileStore, folder = "store") {
  const pictures = createPictureFiles(files, folder);
  const lines = new WeakMap<JournalEntry, Line>();
  /** The list as it was last read or written, and the pictures that it names. */
  let last: readonly JournalEntry[] = [];
  let named = new Set<string>();
  /** Pictures that no list names may lie there: a page that died or a full device leaves them behind. */
  let isTidy = false;

  function parse(text: string): { entries: JournalEntry[]; fresh: JournalEntry[] } | undefined {
    const fresh: JournalEntry[] = [];
    const read = (line: string) => {
      const entry = readEntry(JSON.parse(line));
      if (!entry) return [];
      // A picture inside the list comes from an older version: it moves at the next save.
      if (!line.includes("data:image/")) lines.set(entry, { text: line, pictures: [] });
      fresh.push(entry);
      return entry;
    };
    if (text.startsWith("[") && text.endsWith("]")) {
      try {
        const entries = text
          .slice(1, -1)
          .split(",\n")
          .flatMap((line, i) => (last[i] && lines.get(last[i])?.text === line ? last[i] : read(line)));
        return { entries, fresh };
      } catch {
        // It has other line breaks than ours.
      }
    }
    const stored = JSON.parse(text) as unknown;
    if (!Array.isArray(stored)) return undefined;
    const entries = readEntries(stored);
    return { entries, fresh: entries };
  }

  async function bringPictures(entries: JournalEntry[]): Promise<void> {
    const illustrated = entries.flatMap((entry) => {
      const names = pictureNamesIn(entry.content);
      return names.length > 0 ? { entry, names } : [];
    });
    await pictures.load(illustrated.flatMap(({ names }) => names));
    for (const { entry, names } of illustrated) {
      entry.content = pictures.whole(entry.content);
      const line = lines.get(entry);
      if (line) line.pictures = names;
    }
  }

  async function writeLine(entry: JournalEntry): Promise<void> {
    const { content } = entry;
    const stored = typeof content === "string" ? await pictures.shortened(content) : content;
    const text = JSON.stringify(stored === content ? entry : { ...entry, content: stored });
    lines.set(entry, { text, pictures: typeof stored === "string" ? pictureNamesIn(stored) : [] });
  }

  function remember(entries: readonly JournalEntry[]): void {
    last = entries;
    named = new Set(entries.flatMap((entry) => lines.get(entry)?.pictures ?? []));
  }

  async function tidyUp(before: Set<string>): Promise<void> {
    try {
      await deletePictures(files, folder, named, isTidy ? before : undefined);
      isTidy = true;
    } catch (error) {
      isTidy = false;
      console.error("Pictures that no entry needs can't be deleted:", (error as Error).message);
    }
  }

  return {
    /** The records whole, as they were given to `write`. Nothing when the text is no list. */
    async read(text: string | undefined): Promise<JournalEntry[] | undefined> {
      named = new Set();
      const found = text === undefined ? undefined : parse(text);
      if (!found) return undefined;
      if (text?.includes("picture-")) await bringPictures(found.fresh);
      remember(found.entries);
      return found.entries;
    },

    /** New pictures first, then the list that names them, and only then what it no longer names is deleted. */
    async write(entries: readonly JournalEntry[], writeList: (text: string) => Promise<void>): Promise<void> {
      const before = named;
      try {
        await Promise.all(entries.filter((entry) => !lines.has(entry)).map(writeLine));
        const needed = new Set(entries.flatMap((entry) => lines.get(entry)?.pictures ?? []));
        await pictures.write(Array.from(needed).filter((name) => !before.has(name)));
        await writeList(`[${entries.map((entry) => lines.get(entry)?.text).join(",\n")}]`);
      } catch (error) {
        isTidy = false;
        throw error;
      }
      remember(entries);
      await tidyUp(before);
    },
  };
}
