import { vi } from "vitest";
import type { ICloudDrive } from "#/platform/icloudDrive";
import * as signInWindow from "./fakes/signInWindow";
import { createMemoryFiles } from "./memoryFiles";
import { beginNewStart } from "./newStart";

/** A new phone with empty stores, signed in nowhere: its modules are loaded anew. */
export async function startPhone({ icloudDrive }: { icloudDrive: ICloudDrive }) {
  localStorage.clear();
  beginNewStart({ dataFiles: createMemoryFiles().files });
  vi.doMock("#/platform/signInWindow", () => signInWindow);
  vi.doMock("#/platform/icloudDrive", () => ({ icloudDrive }));
  const { createMobileApi } = await import("#/bridge/mobileApi");
  return createMobileApi();
}
