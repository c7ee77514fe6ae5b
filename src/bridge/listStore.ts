import { inTurnAcrossWindows } from "#/lib/queue";
import type { FileStore } from "#/platform/fileStore";

/** Makes a new list of the present one. It may run again over a newer list, so it keeps its ids and times. */
export type ListChange<Item, Answer> = (
  items: Item[],
) => { items: Item[]; answer: Answer } | { unchanged: Answer };

export interface ListFile<Item> {
  /** "entries" is kept in store/entries.json. */
  name: string;
  /** Takes the file's text, or nothing when there is no file. Answers nothing, or throws, when it holds no list. */
  read(text: string | undefined): Promise<Item[] | undefined> | Item[] | undefined;
  /** False when it is worth reading the same file again: something that belongs to it couldn't be read. */
  isWhole?(): boolean;
  /** Hands the file's text to `writeText`, once. */
  write(items: Item[], writeText: (text: string) => Promise<void>): Promise<void>;
  /** Other files in the folder that belong to the list and go with it. */
  owns?(name: string): boolean;
  /** Applied to every changed list. */
  tidy?(items: Item[]): Item[];
  /** Where the list was kept before there was a file: it moves into the file once. */
  before?: { read(): Item[]; moved(count: number): void };
  /** Awaited before the file is first read. */
  ready?(): Promise<void>;
  /** Awaited before each change, and refuses it by failing. */
  mayChange?(): Promise<void>;
}

/**
 * A list in memory, mirrored to one file. A change is answered once the file holds it. Several windows may
 * have the journal open: each change starts from the newest file, so no window erases another's work.
 */
export function createListStore<Item>(files: FileStore, file: ListFile<Item>) {
  const path = `store/${file.name}.json`;
  const setAside = `${file.name}.corrupt-`;
  const tidy = file.tidy ?? ((list: Item[]) => list);
  let items: Item[] = [];
  /** The revision of the file that `items` was made from; nothing before the first read. */
  let knownRevision: number | undefined;
  /** Changes whose write failed: they stay in memory and go out with the next write. */
  let unwritten: ListChange<Item, unknown>[] = [];
  let isDamaged = false;

  async function readFile(): Promise<Item[] | undefined> {
    const text = await files.readText(path);
    try {
      const stored = await file.read(text);
      if (stored || text === undefined) return stored;
    } catch {
      // No list either way.
    }
    isDamaged = true;
    if (text !== undefined) await keepAside(text);
    return undefined;
  }

  /** Once: the damaged file stays where it is until something is written, and each start finds it again. */
  async function keepAside(text: string): Promise<void> {
    for (const name of await files.list("store")) {
      if (name.startsWith(setAside) && (await files.readText(`store/${name}`)) === text) return;
    }
    await files.write(`store/${setAside}${Date.now()}.json`, text);
  }

  const isCurrent = (revision: number) => revision === knownRevision && (file.isWhole?.() ?? true);

  /** Brings the list up to date with the file and lays over it what a failed write left behind. */
  async function refresh(turn?: AbortSignal): Promise<void> {
    const revision = await files.revision(path);
    if (isCurrent(revision)) return;
    const stored = await readFile();
    turn?.throwIfAborted();
    items = stored ?? file.before?.read() ?? [];
    for (const change of unwritten) {
      const result = change(items);
      if ("items" in result) items = tidy(result.items);
    }
    knownRevision = revision;
  }

  async function writeFile(turn?: AbortSignal): Promise<void> {
    const count = items.length;
    try {
      await file.write(items, async (text) => {
        turn?.throwIfAborted();
        await files.write(path, text);
        unwritten = [];
        // Nor is anything deleted that others may need by now.
        turn?.throwIfAborted();
      });
    } catch (error) {
      const { name, message } = error as Error;
      console.error(`${file.name} persist failed (${count} ${file.name}): ${name}: ${message}`);
      throw error;
    }
    const revision = await files.revision(path);
    // It may be that of somebody else's list by now.
    turn?.throwIfAborted();
    knownRevision = revision;
  }

  async function migrate(turn?: AbortSignal): Promise<void> {
    const count = items.length;
    if (!file.before || count === 0 || knownRevision !== 0) return;
    try {
      await writeFile(turn);
      file.before.moved(count);
    } catch (error) {
      console.error("Entry migration to Filesystem failed:", (error as Error).message);
    }
  }

  const inTurn = <T>(task: (turn?: AbortSignal) => Promise<T>) => inTurnAcrossWindows(file.name, task);

  let loading: Promise<void> | undefined;
  /** Reads the file once. When it can't be read, this fails and the next call tries again. */
  function load(): Promise<void> {
    loading ??= Promise.resolve(file.ready?.())
      .then(() =>
        inTurn(async (turn) => {
          await refresh(turn);
          await migrate(turn);
        }),
      )
      .catch((error: unknown) => {
        loading = undefined;
        throw error;
      });
    return loading;
  }

  function forget(): void {
    items = [];
    unwritten = [];
    knownRevision = undefined;
    loading = undefined;
    isDamaged = false;
  }

  return {
    load,

    /** The newest list, also when another window has written it. */
    async getLoaded(): Promise<Item[]> {
      await load();
      if (!isCurrent(await files.revision(path))) await inTurn(refresh);
      return items;
    },

    /** The texts of the damaged files that lie beside this one. */
    async readSetAside(): Promise<string[]> {
      const names = (await files.list("store")).filter((name) => name.startsWith(setAside));
      return Promise.all(names.map(async (name) => (await files.readText(`store/${name}`)) ?? ""));
    },

    getCondition: () =>
      load().then(
        () => (isDamaged ? "damaged" : "sound"),
        () => "unreadable" as const,
      ),

    async change<Answer>(apply: ListChange<Item, Answer>): Promise<Answer> {
      await load();
      await file.mayChange?.();
      return inTurn(async (turn) => {
        await refresh(turn);
        const result = apply(items);
        if ("unchanged" in result) return result.unchanged;
        items = tidy(result.items);
        unwritten.push(apply);
        await writeFile(turn);
        return result.answer;
      });
    },

    /** Writes what a failed write has left in memory. Fails as long as the file can't hold it. */
    async finishWriting(): Promise<void> {
      if (unwritten.length === 0) return;
      await inTurn(async (turn) => {
        if (unwritten.length === 0) return;
        await refresh(turn);
        await writeFile(turn);
      });
    },

    /** Drops what is waiting to be written; the next call reads the file anew, whoever has replaced it. */
    forget,

    /** Deletes the file, what was set aside of it and what belongs to it, in turn with the writes. */
    erase(): Promise<void> {
      return inTurn(async () => {
        await files.delete(path);
        for (const other of await files.list("store")) {
          if (other.startsWith(setAside) || file.owns?.(other)) await files.delete(`store/${other}`);
        }
        forget();
      });
    },
  };
}
