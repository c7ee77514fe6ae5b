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
  const tables = JSON.parse(text ?? "{}") as BackendTables;
  const inTurn = createQueue();
  return {
    tables,
    save: () =>
      inTurn(async () => {
        await mkdir(dirname(path), { recursive: true });
        await writeFile(`${path}.new`, JSON.stringify(tables, null, 2));
        await rename(`${path}.new`, path);
      }),
  };
}
