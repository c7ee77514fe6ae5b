import type { BackupProgressEvent } from "./contract/backup";
import type { Unsubscribe } from "./contract/results";

/** What the phone tells its own pages; subscribers come through the bridge's `events` namespace. */
export interface BusEvents {
  /** The journal is to close: the app was left. */
  "app:locked": undefined;
  "backup:progress": BackupProgressEvent;
  "gdrive:progress": BackupProgressEvent;
  "icloud:progress": BackupProgressEvent;
}

type Callback = (payload: never) => void;

const callbacks = new Map<keyof BusEvents, Set<Callback>>();

export const mobileEventBus = {
  subscribe<Name extends keyof BusEvents>(
    name: Name,
    callback: (payload: BusEvents[Name]) => void,
  ): Unsubscribe {
    const subscribed = callbacks.get(name) ?? new Set<Callback>();
    callbacks.set(name, subscribed.add(callback));
    return () => subscribed.delete(callback);
  },

  /** Drops every callback of the name. */
  clear(name: keyof BusEvents): void {
    callbacks.delete(name);
  },

  emit<Name extends keyof BusEvents>(
    name: Name,
    ...[payload]: undefined extends BusEvents[Name] ? [] : [payload: BusEvents[Name]]
  ): void {
    for (const callback of callbacks.get(name) ?? []) {
      try {
        callback(payload as never);
      } catch {
        // One subscriber can't keep the others from hearing it.
      }
    }
  },
};
