import type { Bridge } from "./contract";
import type { HostOnlyBridge } from "./contract/host";
import { createApiStub } from "./stub";

type HostOnly = Exclude<keyof HostOnlyBridge, "resetJournal"> | "passkeys" | "events";

/** An older desktop host may lack any of these, or any member. */
const HOST_ONLY: Record<HostOnly, true> = {
  events: true,
  updater: true,
  version: true,
  tray: true,
  passkeys: true,
  database: true,
  dialog: true,
  location: true,
  recording: true,
  shell: true,
  time: true,
};

const withStub = (given: object = {}): object => {
  const stub = createApiStub();
  return new Proxy(given, {
    get: (_, name) => (Reflect.get(given, name) ?? Reflect.get(stub, name)) as unknown,
  });
};

/** A host may have frozen its bridge, so this is an object of its own. */
const complete = (host: Bridge): Bridge =>
  new Proxy({} as Bridge, {
    get: (_, name) => {
      const found = Reflect.get(host, name) as object | undefined;
      return Object.hasOwn(HOST_ONLY, name) ? withStub(found) : found;
    },
  });

let host: Bridge | undefined;
let completed: Bridge;

/**
 * The bridge. Read at each call: it isn't there yet while modules load. What an older desktop host lacks
 * answers as it does on a phone.
 */
export function api(): Bridge {
  if (window.api !== host) {
    host = window.api;
    completed = complete(host);
  }
  return completed;
}
