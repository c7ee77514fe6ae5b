import { vi } from "vitest";
import type { FileStore } from "#/platform/fileStore";

/** Whatever is imported next is loaded anew, as when the page starts, over these files. */
export function beginNewStart(files: { dataFiles: FileStore; cacheFiles?: FileStore }): void {
  vi.resetModules();
  vi.doMock("#/platform/files", async (original) => ({
    ...(await original<typeof import("#/platform/files")>()),
    ...files,
  }));
}
