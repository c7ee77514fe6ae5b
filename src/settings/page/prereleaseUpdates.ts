import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { readFlag, setFlag } from "#/lib/storage";

const KEY = "allow_prerelease_updates";
const TELL_HOST_AFTER_MS = 100;
const LOOK_AFTER_MS = 1000;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export const wantsPrereleases = (): boolean => readFlag(KEY);

/** Tells the host which versions are wanted. Only desktop hosts have an updater. */
export async function tellUpdater(): Promise<void> {
  try {
    await api().updater.setPrerelease(wantsPrereleases());
  } catch (error) {
    console.error("The updater didn't take the choice of versions:", error);
  }
}

/** The choice on this device counts, whatever the updater answers. */
export async function handlePrereleaseToggle(isOn: boolean): Promise<void> {
  setFlag(KEY, isOn);
  sendWindowEvent("prerelease-setting-changed");
  if (!isOn) return tellUpdater();
  // Somebody may change their mind meanwhile.
  await wait(TELL_HOST_AFTER_MS);
  if (!wantsPrereleases()) return;
  await tellUpdater();
  await wait(LOOK_AFTER_MS);
  if (wantsPrereleases()) await api().updater.check();
}
