import { build } from "./build";
import type { Bridge, PhoneBridge } from "./contract";
import { db } from "./entries";
import { createMobileEvents } from "./events";
import { secureSettings, settings } from "./settings";
import { createApiStub } from "./stub";

/** The bridge of the phone shell and the plain browser. A name that it lacks reads as a harmless stub. */
export function createMobileApi(): Bridge {
  const namespaces: Partial<PhoneBridge> = {
    db,
    settings,
    build,
    secureSettings,
    events: createMobileEvents(),
  };
  return new Proxy(namespaces, {
    get: (own, name) => (Object.hasOwn(own, name) ? Reflect.get(own, name) : createApiStub()) as unknown,
    has: () => true,
  }) as Bridge;
}
