import { readStoredJson, writeStoredJson } from "#/lib/storage";

export const DOUBTFUL_FILES_KEY = "qb_safe_doubtful_files";

export function readDoubtfulFiles(): string[] {
  const paths = readStoredJson<unknown>(DOUBTFUL_FILES_KEY, []);
  return Array.isArray(paths) ? paths.filter((path) => typeof path === "string") : [];
}

/** Says that no note may name these attachment files, before that is so. The Safe looks after them later. */
export function doubtFiles(paths: readonly string[]): void {
  const doubtful = readDoubtfulFiles();
  const added = paths.filter((path) => !doubtful.includes(path));
  if (added.length > 0) writeStoredJson(DOUBTFUL_FILES_KEY, [...doubtful, ...added]);
}
