import type { HostMusicBridge } from "./contract/services";

/** SoundCloud and YouTube Music have no client on a phone. */
export const noMusicService: HostMusicBridge = {
  getStatus: async () => ({ connected: false, mode: "off" }),
  isConnected: async () => false,
  connect: async () => false,
  disconnect: async () => true,
  handleCallback: async () => false,
  search: async () => ({ tracks: [] }),
  getCurrentlyPlaying: async () => ({ track: null }),
};
