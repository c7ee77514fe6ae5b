import { type ReactNode, useMemo } from "react";
import { api } from "#/bridge/api";
import type { SpotifyBridge } from "#/bridge/contract/services";
import { SpotifyContext, type SpotifyValue } from "./context";
import { useMusicService } from "./useMusicService";

export const spotifyApi = (): SpotifyBridge | undefined => api().spotify;

const OPTIONS = {
  label: "Spotify",
  client: spotifyApi,
  pollMs: 300_000,
  connectError: "Authorization failed",
};

export function SpotifyProvider({ children }: { children: ReactNode }) {
  const { ask, ...connection } = useMusicService(OPTIONS);
  const { status, loading, connect, disconnect, refreshStatus } = connection;
  const value = useMemo<SpotifyValue>(
    () => ({
      status,
      loading,
      connect,
      disconnect,
      refreshStatus,
      search: (query, limit = 10) =>
        ask("search Spotify", [], async (client) => (await client.search(query, limit)).tracks ?? []),
      getSavedTracks: (limit = 20) =>
        ask("get saved tracks", [], async (client) => (await client.getSavedTracks(limit)).tracks ?? []),
      getCurrentlyPlaying: () =>
        ask(
          "get currently playing",
          null,
          async (client) => (await client.getCurrentlyPlaying()).track ?? null,
        ),
      getTrack: (id) => ask("get track", null, async (client) => (await client.getTrack(id)).track ?? null),
      openInSpotify: (id) => void spotifyApi()?.openInApp?.(id),
    }),
    [status, loading, connect, disconnect, refreshStatus, ask],
  );
  return <SpotifyContext value={value}>{children}</SpotifyContext>;
}
