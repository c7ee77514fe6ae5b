import { registerPlugin } from "@capacitor/core";

/** Puts newer pages into the phone shell without a release in its store. */
interface BundleUpdater {
  /** The running pages started well: the shell keeps them. Without this it goes back to the older ones. */
  notifyAppReady(): Promise<unknown>;
  download(bundle: { url: string; version: string }): Promise<{ id: string }>;
  /** Takes the bundle at the next launch. */
  next(bundle: { id: string }): Promise<unknown>;
  /** Takes the bundle now; the web view starts anew with it. */
  set(bundle: { id: string }): Promise<unknown>;
}

export const bundleUpdater = registerPlugin<BundleUpdater>("CapacitorUpdater");
