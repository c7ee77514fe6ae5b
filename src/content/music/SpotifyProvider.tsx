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
  const service = useMusicService(OPTIONS);
  const value = useMemo<SpotifyValue>(
    () => ({
      ...service,
      search: (query, limit = 10) =>
        service.ask("search Spotify", [], async (client) => (await client.search(query, limit)).tracks ?? []),
      getSavedTracks: (limit = 20) =>
        service.ask(
          "get saved tracks",
          [],
          async (client) => (await client.getSavedTracks(limit)).tracks ?? [],
        ),
      getCurrentlyPlaying: () =>
        service.ask(
          "get currently playing",
          null,
          async (client) => (await client.getCurrentlyPlaying()).track ?? null,
        ),
      getTrack: (id) =>
        service.ask("get track", null, async (client) => (await client.getTrack(id)).track ?? null),
      openInSpotify: (id) => void spotifyApi()?.openInApp?.(id),
    }),
    [service],
  );
  return <SpotifyContext value={value}>{children}</SpotifyContext>;
}
