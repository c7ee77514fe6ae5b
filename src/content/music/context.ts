import type { MusicStatus } from "#/bridge/contract/services";
import { createRequiredContext } from "#/lib/createRequiredContext";
import type { LinkedTrack } from "../linkedTrack";

export interface MusicServiceValue {
  status: MusicStatus;
  /** True until the first status came, and while connecting. */
  loading: boolean;
  /** Throws when the service can't be connected. */
  connect: () => Promise<void>;
  disconnect: () => Promise<void>;
  search: (query: string, limit?: number) => Promise<LinkedTrack[]>;
  getTrack: (id: string) => Promise<LinkedTrack | null>;
  refreshStatus: () => Promise<void>;
}

export interface SpotifyValue extends MusicServiceValue {
  getCurrentlyPlaying: () => Promise<LinkedTrack | null>;
  getSavedTracks: (limit?: number) => Promise<LinkedTrack[]>;
  openInSpotify: (id: string) => void;
}

export interface SoundCloudValue extends MusicServiceValue {
  getStreamUrl: (id: string) => Promise<string | null>;
  resolve: (url: string) => Promise<LinkedTrack | null>;
  openInBrowser: (url: string) => void;
}

export interface YouTubeMusicValue extends MusicServiceValue {
  getLikedVideos: (limit?: number) => Promise<LinkedTrack[]>;
  openInApp: (id: string) => void;
}

export const [SpotifyContext, useSpotify] = createRequiredContext<SpotifyValue>(
  "useSpotify must be used within a SpotifyProvider",
);
export const [SoundCloudContext, useSoundCloud] = createRequiredContext<SoundCloudValue>(
  "useSoundCloud must be used within a SoundCloudProvider",
);
export const [YouTubeMusicContext, useYouTubeMusic] = createRequiredContext<YouTubeMusicValue>(
  "useYouTubeMusic must be used within a YouTubeMusicProvider",
);
