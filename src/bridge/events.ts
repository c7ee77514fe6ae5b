import type { EventsBridge } from "./contract/host";
import { mobileEventBus } from "./eventBus";
import { createApiStub } from "./stub";

/** The events a phone has; every other name reads as a subscription that never fires. */
export function createMobileEvents(): EventsBridge {
  const events: Partial<EventsBridge> = {
    onLocked: (callback) => mobileEventBus.subscribe("app:locked", callback),
    onBackupProgress: (callback) => mobileEventBus.subscribe("backup:progress", callback),
    offBackupProgress: () => mobileEventBus.clear("backup:progress"),
    onGDriveProgress: (callback) => mobileEventBus.subscribe("gdrive:progress", callback),
    offGDriveProgress: () => mobileEventBus.clear("gdrive:progress"),
    onICloudProgress: (callback) => mobileEventBus.subscribe("icloud:progress", callback),
    offICloudProgress: () => mobileEventBus.clear("icloud:progress"),
  };
  const stub = createApiStub();
  return new Proxy(events, {
    get: (own, name) =>
      (Object.hasOwn(own, name) ? Reflect.get(own, name) : Reflect.get(stub, name)) as unknown,
  }) as EventsBridge;
}
