import type { ReactNode } from "react";
import { AudioPlaybackContext, type AudioPlaybackValue } from "./context";

const QUIET: AudioPlaybackValue = {
  currentTrack: null,
  isPlaying: false,
  isPaused: false,
  currentTime: 0,
  duration: 0,
  volume: 1,
  muted: false,
  play: () => undefined,
  pause: () => undefined,
  resume: () => undefined,
  stop: () => undefined,
  seek: () => undefined,
  setVolume: () => undefined,
  toggleMute: () => undefined,
};

export function AudioPlaybackProvider({ children }: { children: ReactNode }) {
  return <AudioPlaybackContext value={QUIET}>{children}</AudioPlaybackContext>;
}
