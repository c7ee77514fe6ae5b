import { Capacitor } from "@capacitor/core";
import { browserFiles } from "./browserFiles";
import type { FileStore } from "./fileStore";

type Area = "data" | "cache";

function openFiles(area: Area): FileStore {
  if (!Capacitor.isNativePlatform()) return browserFiles(area);
  const native = import("./phoneFiles").then((module) => module.phoneFiles(area));
  const call =
    <K extends keyof FileStore>(name: K) =>
    async (...args: Parameters<FileStore[K]>) => {
      const files = await native;
      return (files[name] as (...args: unknown[]) => Promise<unknown>)(...args);
    };
  return new Proxy({} as FileStore, { get: (_, name) => call(name as keyof FileStore) });
}

/** What must last: entries, settings, photos, recordings. */
export const dataFiles = openFiles("data");
/** What may be thrown away at any time. */
export const cacheFiles = openFiles("cache");

let asked = false;

/** Asks the browser, once, not to clear the journal when space runs short. */
export function keepStorage(): void {
  if (asked) return;
  asked = true;
  navigator.storage
    ?.persist?.()
    .catch((error: unknown) => console.error("Keeping the storage failed:", error));
}
