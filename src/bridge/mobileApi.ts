import { avatar } from "./avatar";
import { app } from "./app";
import { backup } from "./backup/backup";
import { build } from "./build";
import type { Bridge, PhoneBridge } from "./contract";
import { db } from "./entries";
import { createMobileEvents } from "./events";
import { feedback } from "./feedback";
import { gdrive } from "./gdrive";
import { icloud } from "./icloud";
import { leaderboard } from "./leaderboard";
import { level } from "./level";
import { lockout } from "./lockout";
import { logs } from "./logs";
import { noMusicService } from "./music";
import { desktopNotifications } from "./notifications";
import { safe } from "./safe/safe";
import { security } from "./security";
import { files } from "./files";
import { secureSettings, settings } from "./settings";
import { spotify } from "./spotify";
import { createApiStub } from "./stub";
import { touchId } from "./touchId";
import { twofactor } from "./twofactor";
import { userAccount } from "./userAccount";

/** The bridge of the phone shell and the plain browser. A name that it lacks reads as a harmless stub. */
export function createMobileApi(): Bridge {
  const namespaces: PhoneBridge = {
    db,
    settings,
    files,
    backup,
    safe,
    app,
    build,
    secureSettings,
    security,
    twofactor,
    lockout,
    touchId,
    userAccount,
    logs,
    feedback,
    level,
    leaderboard,
    avatar,
    soundcloud: noMusicService,
    youtubeMusic: noMusicService,
    spotify,
    gdrive,
    icloud,
    desktopNotifications,
    events: createMobileEvents(),
  };
  return new Proxy(namespaces, {
    get: (own, name) => (Object.hasOwn(own, name) ? Reflect.get(own, name) : createApiStub()) as unknown,
    has: () => true,
  }) as Bridge;
}
