import { vi } from "vitest";
import type { ICloudDrive } from "#/platform/icloudDrive";
import * as signInWindow from "./fakes/signInWindow";
import { createMemoryFiles } from "./memoryFiles";

/** A new phone with empty stores, signed in nowhere: its modules are loaded anew. */
export async function startPhone({ icloudDrive }: { icloudDrive: ICloudDrive }) {
  localStorage.clear();
  vi.resetModules();
  const { files } = createMemoryFiles();
  vi.doMock("#/platform/signInWindow", () => signInWindow);
  vi.doMock("#/platform/icloudDrive", () => ({ icloudDrive }));
  vi.doMock("#/platform/files", async (original) => ({
    ...(await original<typeof import("#/platform/files")>()),
    dataFiles: files,
  }));
  const { createMobileApi } = await import("#/bridge/mobileApi");
  return createMobileApi();
}
