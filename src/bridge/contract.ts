import type { AccountBridge, AvatarBridge, LeaderboardBridge, LevelBridge } from "./contract/account";
import type { BackupBridge, DriveBridge, ICloudBridge } from "./contract/backup";
import type { EventsBridge, HostOnlyBridge } from "./contract/host";
import type { EntriesBridge, FilesBridge, SecureSettingsBridge, SettingsBridge } from "./contract/journal";
import type {
  BiometricBridge,
  LockoutBridge,
  PasskeysBridge,
  SecurityBridge,
  TwoFactorBridge,
} from "./contract/lock";
import type { SafeBridge } from "./contract/safe";
import type {
  AppBridge,
  BuildBridge,
  FeedbackBridge,
  HostMusicBridge,
  LogsBridge,
  NotificationsBridge,
  SpotifyBridge,
} from "./contract/services";

/** What a phone and a plain browser supply themselves. */
export interface PhoneBridge {
  security: SecurityBridge;
  db: EntriesBridge;
  settings: SettingsBridge;
  twofactor: TwoFactorBridge;
  app: AppBridge;
  build: BuildBridge;
  touchId: BiometricBridge;
  files: FilesBridge;
  userAccount: AccountBridge;
  logs: LogsBridge;
  feedback: FeedbackBridge;
  level: LevelBridge;
  secureSettings: SecureSettingsBridge;
  spotify: SpotifyBridge;
  soundcloud: HostMusicBridge;
  youtubeMusic: HostMusicBridge;
  backup: BackupBridge;
  gdrive: DriveBridge;
  icloud: ICloudBridge;
  leaderboard: LeaderboardBridge;
  avatar: AvatarBridge;
  lockout: LockoutBridge;
  safe: SafeBridge;
  events: EventsBridge;
  desktopNotifications: NotificationsBridge;
}

/** The one object through which pages reach storage and host services, whatever they run in. */
export interface Bridge extends PhoneBridge, HostOnlyBridge {
  passkeys: PasskeysBridge;
}

declare global {
  interface Window {
    api: Bridge;
    /** The desktop host's message channel: it sends "navigate-to" with a route. */
    hostMessages?: {
      on(channel: "navigate-to", listener: (event: unknown, route: string) => void): void;
      removeListener(channel: "navigate-to", listener: (event: unknown, route: string) => void): void;
    };
  }
}
