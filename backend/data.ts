import { mkdir, readFile, rename, writeFile } from "node:fs/promises";
import { dirname } from "node:path";
import { createQueue } from "../src/lib/queue";

/** Everything that the local backend remembers. Each feature adds its own table. */
export interface BackendTables {
  [table: string]: unknown;
}

export interface BackendData {
  tables: BackendTables;
  /** Resolves once the change is on the disk. */
  save(): Promise<void>;
}

/** Opens the one file that holds the data. It is written whole or not at all. */
export async function openData(path: string): Promise<BackendData> {
  let text: string | undefined;
  try {
    text = await readFile(path, "utf8");
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "ENOENT") throw error;
  }
  const tables = text === undefined ? {} : (readTables(text) ?? (await setAside(path)));
  const inTurn = createQueue();
  return {
    tables,
    save: () =>
      inTurn(async () => {
        await mkdir(dirname(path), { recursive: true });
        // On the disk before it takes the old one's name: a machine that loses its power keeps one of both.
        await writeFile(`${path}.new`, JSON.stringify(tables, null, 2), { flush: true });
        await rename(`${path}.new`, path);
      }),
  };
}

function readTables(text: string): BackendTables | undefined {
  try {
    const tables: unknown = JSON.parse(text);
    return typeof tables === "object" && tables && !Array.isArray(tables) ? { ...tables } : undefined;
  } catch {
    return undefined;
  }
}

/** The journal starts all the same: only the optional accounts lie in this file. */
async function setAside(path: string): Promise<BackendTables> {
  const kept = `${path}.damaged-${Date.now()}`;
  await rename(path, kept);
  console.error(
    `The accounts in ${path} can't be read. The file is kept as ${kept}; new accounts start empty.`,
  );
  return {};
}
