import { installProfileChangeStamp } from "#/account/profileSync";
import { onWindowEvent } from "#/lib/events";
import type { SyncEngine } from "./engine";

const SOON_MS = 3000;
const INTERVAL_MS = 120_000;
const BACK_MS = 500;
/** Who comes back sooner finds the journal as it is. */
const REST_MS = 15_000;

/** When a cycle runs by itself. */
export function createTriggers(
  engine: Pick<SyncEngine, "disableICloudSync" | "isICloudSyncEnabled" | "runICloudSync" | "sinceLastCycle">,
) {
  let pending: ReturnType<typeof setTimeout> | undefined;
  let isInstalled = false;

  function requestICloudSync(_reason?: string, delayMs = SOON_MS): void {
    if (!engine.isICloudSyncEnabled()) return;
    clearTimeout(pending);
    pending = setTimeout(() => void engine.runICloudSync("debounced"), delayMs);
  }

  function installICloudSync(): void {
    if (isInstalled) return;
    isInstalled = true;
    const comeBack = () => {
      if (engine.sinceLastCycle() >= REST_MS) requestICloudSync("focus", BACK_MS);
    };
    onWindowEvent("quillaby:entry-changed", () => requestICloudSync("entry"));
    onWindowEvent("hardReset", () => {
      engine
        .disableICloudSync()
        .catch((error: unknown) => console.error("[ICloudSync] the key is still there:", error));
    });
    installProfileChangeStamp(() => requestICloudSync("profile"));
    // Behind the lock, a host's database can't be read, and nobody takes achievements.
    onWindowEvent("database-unlocked", () => requestICloudSync("unlock", BACK_MS));
    window.addEventListener("focus", comeBack);
    document.addEventListener("visibilitychange", () => {
      if (document.visibilityState === "visible") comeBack();
    });
    // The engine knows best whether sync is on.
    setInterval(() => void engine.runICloudSync("interval"), INTERVAL_MS);
    setTimeout(() => void engine.runICloudSync("startup"), SOON_MS);
  }

  return { installICloudSync, requestICloudSync };
}
