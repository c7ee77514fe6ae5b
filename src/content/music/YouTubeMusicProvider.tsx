import { type ReactNode, useEffect, useMemo } from "react";
import { api } from "#/bridge/api";
import type { HostMusicBridge } from "#/bridge/contract/services";
import { YouTubeMusicContext, type YouTubeMusicValue } from "./context";
import { trackOf, tracksOf, useMusicService } from "./useMusicService";

const OPTIONS = {
  label: "YouTube Music",
  client: (): HostMusicBridge | undefined => api().youtubeMusic,
  pollMs: 300_000,
  connectError: "Failed to connect",
};

export function YouTubeMusicProvider({ children }: { children: ReactNode }) {
  const service = useMusicService(OPTIONS);
  useSignInCallback(service.refreshStatus);

  const value = useMemo<YouTubeMusicValue>(
    () => ({
      ...service,
      search: (query, limit = 10) =>
        service.ask("search YouTube Music", [], async (client) =>
          tracksOf(await client.search(query, limit)),
        ),
      getTrack: (id) =>
        service.ask("get track", null, async (client) => trackOf(await client.getTrack?.(id))),
      getLikedVideos: (limit = 20) =>
        service.ask("get liked videos", [], async (client) =>
          tracksOf((await client.getLikedVideos?.(limit)) ?? {}),
        ),
      openInApp: (id) => void OPTIONS.client()?.openInApp?.(id),
    }),
    [service],
  );
  return <YouTubeMusicContext value={value}>{children}</YouTubeMusicContext>;
}

/** A desktop host ends the sign-in by posting its address to the page. Other windows' messages don't count. */
function useSignInCallback(onSignedIn: () => Promise<void>): void {
  useEffect(() => {
    const finishSignIn = async (url: string) => {
      try {
        const answer = await OPTIONS.client()?.handleCallback(url);
        const result = typeof answer === "object" ? answer : undefined;
        if (result?.success) await onSignedIn();
        else console.error("YouTube callback failed:", result?.error);
      } catch (error) {
        console.error("Failed to handle YouTube callback:", error);
      }
    };
    const onMessage = ({ origin, data }: MessageEvent<{ type?: string; url?: string } | null>) => {
      if (origin !== location.origin || data?.type !== "youtube-callback" || !data.url) return;
      void finishSignIn(data.url);
    };
    window.addEventListener("message", onMessage);
    return () => window.removeEventListener("message", onMessage);
  }, [onSignedIn]);
}
