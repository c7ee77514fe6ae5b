import type { ReactNode } from "react";
import { SpotifyContext, type SpotifyValue } from "./context";

const QUIET: SpotifyValue = {
  status: { connected: false },
  loading: false,
  connect: async () => undefined,
  disconnect: async () => undefined,
  search: async () => [],
  getTrack: async () => null,
  refreshStatus: async () => undefined,
  getCurrentlyPlaying: async () => null,
  getSavedTracks: async () => [],
  openInSpotify: () => undefined,
};

export function SpotifyProvider({ children }: { children: ReactNode }) {
  return <SpotifyContext value={QUIET}>{children}</SpotifyContext>;
}
