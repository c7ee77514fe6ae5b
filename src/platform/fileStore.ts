/**
 * Files that belong to the journal. A promise that has resolved means that the change is on the device;
 * a full device or a broken store rejects.
 */
export interface FileStore {
  /** Nothing when there is no such file; rejects when it can't be read. */
  read(path: string): Promise<Uint8Array | undefined>;
  readText(path: string): Promise<string | undefined>;
  /** Replaces the file whole or not at all. */
  write(path: string, content: Uint8Array | string): Promise<void>;
  /** Writes many files, far faster than one by one. Each is replaced whole or not at all. */
  writeAll(contents: readonly (readonly [path: string, content: Uint8Array | string])[]): Promise<void>;
  append(path: string, content: Uint8Array): Promise<void>;
  /** True when there was such a file. */
  delete(path: string): Promise<boolean>;
  move(from: string, to: string): Promise<void>;
  /** Moves many files, far faster than one by one. Each lies in one of its two places at any time. */
  moveAll(moves: readonly (readonly [from: string, to: string])[]): Promise<void>;
  /** The names in a folder, without reading the files. */
  list(folder: string): Promise<string[]>;
  removeFolder(folder: string): Promise<void>;
  size(path: string): Promise<number | undefined>;
  /** Grows with every write, whichever window wrote; 0 when there is no such file. */
  revision(path: string): Promise<number>;
}
