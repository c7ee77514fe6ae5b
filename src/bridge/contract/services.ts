import type { LinkedTrack } from "#/content/linkedTrack";
import type { OkResult, SuccessResult } from "./results";

export interface AppBridge {
  getVersion(): Promise<string>;
  getPlatform(): Promise<string>;
  deleteAllData(): Promise<OkResult>;
}

export interface BuildInfo {
  target: "default" | "mac-appstore" | "windows-store";
  isStoreBuild: boolean;
  platform: string;
}

export interface BuildBridge {
  getBuildInfo(): BuildInfo;
  isFeatureEnabled(name: string): boolean;
}

export interface LogsBridge {
  submit(report?: {
    username?: string;
    userId?: string;
    errorContext?: string;
    userMessage?: string;
  }): Promise<SuccessResult<{ reportId: string }>>;
  getCount(): Promise<number>;
  clear(): Promise<SuccessResult>;
}

/** A message in the chat service's webhook form. */
export interface FeedbackEmbed {
  title?: string;
  description?: string;
  color?: number;
  fields?: { name: string; value: string; inline?: boolean }[];
  footer?: { text: string };
  timestamp?: string;
}

export interface FeedbackBridge {
  send(
    webhook: string,
    embed: FeedbackEmbed,
    screenshotBase64?: string,
    fileName?: string,
  ): Promise<OkResult>;
}

export interface NotificationSettings {
  enabled: boolean;
  dailyReminderEnabled: boolean;
  /** "HH:MM" */
  dailyReminderTime: string;
  eventNotificationsEnabled: boolean;
  eveningReminderEnabled: boolean;
  /** Milliseconds since 1970. */
  mutedUntil: number | null;
}

export interface NotificationsBridge {
  getSettings(): Promise<NotificationSettings>;
  updateSettings(patch: Partial<NotificationSettings>): Promise<NotificationSettings>;
  show(notice: { title: string; body: string; type?: string }): Promise<boolean>;
  showEvent(type: string, title?: string, body?: string, action?: NotificationAction): Promise<boolean>;
  muteUntil(time: number): Promise<boolean>;
  test(): Promise<boolean>;
}

/** Where a clicked notice leads: a route to open, a window event to send, or both. */
export interface NotificationAction {
  route?: string;
  event?: string;
}

export interface MusicUser {
  id: string;
  displayName: string;
  image: string | null;
  product?: string;
}

export interface MusicStatus {
  connected: boolean;
  mode?: string;
  user?: MusicUser;
}

export type TracksResult = SuccessResult<{ tracks: LinkedTrack[] }>;
export type TrackResult = SuccessResult<{ track: LinkedTrack | null }>;

export interface SpotifyBridge {
  isConnected(): Promise<boolean>;
  getStatus(): Promise<MusicStatus>;
  connect(): Promise<SuccessResult<{ connected: boolean }>>;
  handleCallback(...args: unknown[]): Promise<SuccessResult>;
  disconnect(): Promise<SuccessResult>;
  search(query: string, limit?: number): Promise<TracksResult>;
  getCurrentlyPlaying(): Promise<TrackResult>;
  getTrack(id: string): Promise<TrackResult>;
  getSavedTracks(limit?: number): Promise<TracksResult>;
  /** Desktop host only. */
  openInApp?(id: string): Promise<void>;
}

/** The two services without a phone client; a phone answers with fixed values instead of records. */
export interface HostMusicBridge {
  getStatus(): Promise<MusicStatus>;
  isConnected(): Promise<boolean>;
  connect(): Promise<boolean | SuccessResult>;
  disconnect(): Promise<boolean | SuccessResult>;
  handleCallback(url?: string): Promise<boolean | SuccessResult>;
  search(
    query: string,
    limit?: number,
  ): Promise<{ success?: boolean; tracks: LinkedTrack[]; error?: string }>;
  getCurrentlyPlaying(): Promise<{ track: LinkedTrack | null }>;
  // Desktop host only
  getTrack?(id: string): Promise<TrackResult>;
  getStreamUrl?(id: string): Promise<SuccessResult<{ streamUrl: string }>>;
  resolve?(url: string): Promise<TrackResult>;
  openInBrowser?(url: string): Promise<void>;
  getLikedVideos?(limit?: number): Promise<TracksResult>;
  openInApp?(id: string): Promise<void>;
}
