import type { JournalEntry } from "#/journal/entry";
import { someAtATime } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";
import { createPictureFiles, deletePictures, pictureNamesIn, picturesIn, withPictures } from "./pictureFiles";
import { readEntries, readEntry } from "./readEntry";

/** A record as it stands in the file, and the pictures that it names, in their order. */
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
  /** Pictures that couldn't be read. Texts that name them are read anew until they can. */
  let unreadable = new Set<string>();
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
    const isKnown = (entry: JournalEntry | undefined, line: string): entry is JournalEntry => {
      const known = entry && lines.get(entry);
      return known?.text === line && !known.pictures.some((name) => unreadable.has(name));
    };
    if (text.startsWith("[") && text.endsWith("]")) {
      try {
        const entries = text
          .slice(1, -1)
          .split(",\n")
          .flatMap((line, i) => (isKnown(last[i], line) ? last[i] : read(line)));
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

  /** Of the wanted pictures those that the texts of these entries hold, by their names. */
  function findHeld(entries: readonly JournalEntry[], wanted: ReadonlySet<string>): Map<string, string> {
    const held = new Map<string, string>();
    if (wanted.size === 0) return held;
    for (const entry of entries) {
      const names = lines.get(entry)?.pictures ?? [];
      if (!names.some((name) => wanted.has(name))) continue;
      for (const [i, content] of picturesIn(entry.content).entries()) {
        const name = names[i];
        // For a missing picture its name stands in the text.
        if (name && wanted.has(name) && content !== name) held.set(name, content);
      }
    }
    return held;
  }

  async function bringPictures(entries: JournalEntry[]): Promise<void> {
    const illustrated = entries.flatMap((entry) => {
      const names = pictureNamesIn(entry.content);
      return names.length > 0 ? { entry, names } : [];
    });
    const wanted = new Set(illustrated.flatMap(({ names }) => names));
    // When another window has changed some words, the pictures between them are here already.
    const held = findHeld(last, wanted);
    const lacking = Array.from(wanted).filter((name) => !held.has(name));
    const read = await pictures.read(lacking, unreadable);
    const contents = new Map([...held, ...read]);
    for (const { entry, names } of illustrated) {
      entry.content = withPictures(entry.content, contents);
      const line = lines.get(entry);
      if (line) line.pictures = names;
    }
  }

  async function writeLine(entry: JournalEntry): Promise<void> {
    const { content } = entry;
    const stored = typeof content === "string" ? await pictures.shortened(content) : content;
    const text = JSON.stringify(stored === content ? entry : { ...entry, content: stored });
    const names = typeof stored === "string" ? pictureNamesIn(stored) : [];
    lines.set(entry, { text, pictures: names });
    // A picture that couldn't be read stands in the text by its name, also after more words were written.
    if (names.length > 0) for (const name of pictureNamesIn(content)) unreadable.add(name);
  }

  /** Makes the lines that are lacking and writes the pictures that no list names yet. Answers all that these do. */
  async function prepare(entries: readonly JournalEntry[]): Promise<string[]> {
    await someAtATime(
      entries.filter((entry) => !lines.has(entry)),
      writeLine,
    );
    const needed = entries.flatMap((entry) => lines.get(entry)?.pictures ?? []);
    await pictures.write(findHeld(entries, new Set(needed.filter((name) => !named.has(name)))));
    return needed;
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
    /** False while the texts of the last list lack pictures that may be read a moment later. */
    isWhole: () => unreadable.size === 0,

    /** The records whole, as they were given to `write`. Nothing when the text is no list. */
    async read(text: string | undefined): Promise<JournalEntry[] | undefined> {
      named = new Set();
      const found = text === undefined ? undefined : parse(text);
      unreadable = new Set();
      if (!found) return undefined;
      if (text?.includes("picture-")) await bringPictures(found.fresh);
      remember(found.entries);
      return found.entries;
    },

    /**
     * Writes the pictures of some entries ahead of their list. `write` takes the answers in their place: they hold no
     * texts, so that a journal can come in that is too large for the memory.
     */
    async stow(entries: readonly JournalEntry[]): Promise<JournalEntry[]> {
      for (const name of await prepare(entries)) named.add(name);
      return entries.map((entry) => {
        const stowed = { ...entry, content: "" };
        const line = lines.get(entry);
        if (line) lines.set(stowed, line);
        return stowed;
      });
    },

    /** New pictures first, then the list that names them, and only then what it no longer names is deleted. */
    async write(entries: readonly JournalEntry[], writeList: (text: string) => Promise<void>): Promise<void> {
      const before = named;
      try {
        await prepare(entries);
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
