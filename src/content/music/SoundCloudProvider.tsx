import { type ReactNode, useMemo } from "react";
import { api } from "#/bridge/api";
import type { HostMusicBridge } from "#/bridge/contract/services";
import { openOutside } from "#/platform/openOutside";
import { SoundCloudContext, type SoundCloudValue } from "./context";
import { trackOf, tracksOf, useMusicService } from "./useMusicService";

const OPTIONS = {
  label: "SoundCloud",
  client: (): HostMusicBridge | undefined => api().soundcloud,
  pollMs: 1_800_000,
  connectError: "Connection failed",
  connectsItself: true,
};

export function SoundCloudProvider({ children }: { children: ReactNode }) {
  const service = useMusicService(OPTIONS);
  const value = useMemo<SoundCloudValue>(
    () => ({
      ...service,
      search: (query, limit = 10) =>
        service.ask("search SoundCloud", [], async (client) => tracksOf(await client.search(query, limit))),
      getTrack: (id) =>
        service.ask("get track", null, async (client) => trackOf(await client.getTrack?.(id))),
      getStreamUrl: (id) =>
        service.ask("get stream URL", null, async (client) => {
          const answer = await client.getStreamUrl?.(id);
          return (answer?.success && answer.streamUrl) || null;
        }),
      resolve: (url) =>
        service.ask("resolve URL", null, async (client) => trackOf(await client.resolve?.(url))),
      openInBrowser: (url) => {
        const open = OPTIONS.client()?.openInBrowser;
        if (open) void open(url);
        else openOutside(url);
      },
    }),
    [service],
  );
  return <SoundCloudContext value={value}>{children}</SoundCloudContext>;
}
