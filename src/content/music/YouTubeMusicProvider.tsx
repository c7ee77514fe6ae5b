import type { ReactNode } from "react";
import { YouTubeMusicContext, type YouTubeMusicValue } from "./context";

const QUIET: YouTubeMusicValue = {
  status: { connected: false },
  loading: false,
  connect: async () => undefined,
  disconnect: async () => undefined,
  search: async () => [],
  getTrack: async () => null,
  refreshStatus: async () => undefined,
  getLikedVideos: async () => [],
  openInApp: () => undefined,
};

export function YouTubeMusicProvider({ children }: { children: ReactNode }) {
  return <YouTubeMusicContext value={QUIET}>{children}</YouTubeMusicContext>;
}
