import { App } from "@capacitor/app";
import { Capacitor } from "@capacitor/core";

interface AppStateListener {
  /** The app goes to the background, or the page is no longer seen. */
  onLeave: () => void;
  onReturn: () => void;
}

/** A phone tells of one leave several times, through its shell and through the page: take the first. */
export function watchAppState({ onLeave, onReturn }: AppStateListener): void {
  document.addEventListener("visibilitychange", () => (document.hidden ? onLeave() : onReturn()));
  if (!Capacitor.isNativePlatform()) return;
  for (const [event, listener] of [
    ["pause", onLeave],
    ["resume", onReturn],
  ] as const) {
    App.addListener(event as "pause", listener).catch((error: unknown) =>
      console.error(`The phone shell doesn't tell of "${event}":`, error),
    );
  }
}
