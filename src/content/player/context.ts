import { createContext, useContext } from "react";

export interface AudioTrackRef {
  /** A media path of an entry, or a ready "blob:" or "data:" address. */
  src: string;
  name: string;
}

/** The one player. A control looks "playing" while `isPlaying` and not `isPaused`. */
export interface AudioPlaybackValue {
  /** Null while the player is idle. */
  currentTrack: AudioTrackRef | null;
  isPlaying: boolean;
  isPaused: boolean;
  /** Seconds. */
  currentTime: number;
  /** Seconds; 0 while not known. */
  duration: number;
  /** 0 to 1. */
  volume: number;
  muted: boolean;
  play: (track: AudioTrackRef) => void;
  pause: () => void;
  resume: () => void;
  stop: () => void;
  seek: (seconds: number) => void;
  setVolume: (volume: number) => void;
  toggleMute: () => void;
}

export const AudioPlaybackContext = createContext<AudioPlaybackValue | null>(null);

/** Null outside the player's provider; never fails. */
export const useAudioPlayback = (): AudioPlaybackValue | null => useContext(AudioPlaybackContext);
