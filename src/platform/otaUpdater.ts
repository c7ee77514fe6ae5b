import { App } from "@capacitor/app";
import { Capacitor } from "@capacitor/core";
import { sendWindowEvent } from "#/lib/events";
import { readStoredText, writeStoredText } from "#/lib/storage";
import { requestBackend } from "./backend";

export const OTA_BUNDLE_VERSION_KEY = "qb_ota_bundle_version";
const OTA_CHECK_THROTTLE_MS = 60_000;

type BundleUpdater = typeof import("./bundleUpdater");

/** Downloaded and not yet in use. */
let pendingOtaBundleId: string | undefined;
let otaCheckInFlight = false;
let lastOtaCheckAt = -Infinity;

/** Keeps a phone's pages new, without a release in its store. Says nothing when it can't. */
export async function installOtaUpdater(): Promise<void> {
  if (!Capacitor.isNativePlatform()) return;
  const updater = await import("./bundleUpdater").catch(() => undefined);
  if (!updater) return;
  await updater.bundleUpdater.notifyAppReady().catch(() => undefined);
  await checkOtaBundle(updater);
  await App.addListener("appStateChange", ({ isActive }) => {
    if (isActive) void checkOtaBundle(updater);
  }).catch(() => undefined);
}

async function checkOtaBundle({ bundleUpdater }: BundleUpdater): Promise<void> {
  if (otaCheckInFlight || Date.now() - lastOtaCheckAt < OTA_CHECK_THROTTLE_MS) return;
  otaCheckInFlight = true;
  lastOtaCheckAt = Date.now();
  try {
    const { ok, body } = await requestBackend("GET", "/app-updates/quillaby/bundle-version", {
      withinMs: 8000,
    });
    const { version, url } = body ?? {};
    if (!ok || typeof version !== "string" || typeof url !== "string") return;
    // These pages will run with everything the journal holds: nobody on the way may change them.
    if (version === getStoredOtaBundleVersion() || new URL(url).protocol !== "https:") return;
    const { id } = await bundleUpdater.download({ url, version });
    await bundleUpdater.next({ id });
    writeStoredText(OTA_BUNDLE_VERSION_KEY, version);
    pendingOtaBundleId = id;
    sendWindowEvent("quillaby:ota-update-ready", { version });
  } catch {
    // The next check tries again.
  } finally {
    otaCheckInFlight = false;
  }
}

/** Switches to the downloaded pages now; they come at the next launch anyway. */
export function applyPendingOtaBundle(): void {
  const id = pendingOtaBundleId;
  pendingOtaBundleId = undefined;
  if (id === undefined) return;
  import("./bundleUpdater").then(({ bundleUpdater }) => bundleUpdater.set({ id })).catch(() => undefined);
}

export function getStoredOtaBundleVersion(): string | null {
  try {
    return readStoredText(OTA_BUNDLE_VERSION_KEY);
  } catch {
    return null;
  }
}
