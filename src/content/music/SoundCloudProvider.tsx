import type { ReactNode } from "react";
import { SoundCloudContext, type SoundCloudValue } from "./context";

const QUIET: SoundCloudValue = {
  status: { connected: false },
  loading: false,
  connect: async () => undefined,
  disconnect: async () => undefined,
  search: async () => [],
  getTrack: async () => null,
  refreshStatus: async () => undefined,
  getStreamUrl: async () => null,
  resolve: async () => null,
  openInBrowser: () => undefined,
};

export function SoundCloudProvider({ children }: { children: ReactNode }) {
  return <SoundCloudContext value={QUIET}>{children}</SoundCloudContext>;
}
