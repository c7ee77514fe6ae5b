import { App } from "@capacitor/app";
import { Browser } from "@capacitor/browser";
import { Capacitor, type PluginListenerHandle } from "@capacitor/core";
import { appId } from "../../capacitor.config.json";

export interface SignInWatcher {
  /** An address came back from the browser: perhaps ours, perhaps another sign-in's. */
  onAddress: (address: string) => void;
  onClosed: () => void;
}

export interface SignInWindow {
  close(): Promise<void>;
}

const CLOSED_CHECK_MS = 250;

/** Where a service sends the user back to. A phone opens the app by this scheme, a browser a page of ours. */
export const signInRedirect = (name: string): string =>
  Capacitor.isNativePlatform() ? `${appId}:/${name}` : `${location.origin}/signed-in.html`;

/** Shows a service's own sign-in page, in a browser whose address the user can see and trust. */
export const openSignInWindow = (address: string, watcher: SignInWatcher): Promise<SignInWindow> =>
  Capacitor.isNativePlatform() ? openOnPhone(address, watcher) : openInBrowser(address, watcher);

async function openOnPhone(address: string, { onAddress, onClosed }: SignInWatcher): Promise<SignInWindow> {
  const listeners: PluginListenerHandle[] = [];
  const close = async () => {
    await Promise.all(listeners.splice(0).map((listener) => listener.remove()));
    await Browser.close();
  };
  try {
    listeners.push(
      await App.addListener("appUrlOpen", ({ url }) => onAddress(url)),
      await Browser.addListener("browserFinished", onClosed),
    );
    await Browser.open({ url: address });
  } catch (error) {
    await close().catch(() => undefined);
    throw error;
  }
  return { close };
}

/** A page can't listen to another window, but it can see when that one is back at a page of ours. */
async function openInBrowser(address: string, { onAddress, onClosed }: SignInWatcher): Promise<SignInWindow> {
  const opened = window.open(address, "_blank", "popup,width=480,height=720");
  if (!opened) throw new Error("Failed to open browser");
  const watch = setInterval(() => {
    if (opened.closed) {
      clearInterval(watch);
      onClosed();
      return;
    }
    const address = addressOf(opened);
    if (address) onAddress(address);
  }, CLOSED_CHECK_MS);
  return {
    close: async () => {
      clearInterval(watch);
      opened.close();
    },
  };
}

/** Nothing while the window shows another site. */
function addressOf(opened: Window): string | undefined {
  try {
    return opened.location.href;
  } catch {
    return undefined;
  }
}
