import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { createStore } from "#/lib/store";
import { readMedia } from "#/sync/icloud/readMedia";
import { audioBlobUrl } from "./audioBlobUrl";
import type { AudioPlaybackValue, AudioTrackRef } from "./context";
import { findLength } from "./findLength";

type PlayerState = Pick<
  AudioPlaybackValue,
  "currentTrack" | "isPlaying" | "isPaused" | "currentTime" | "duration" | "volume" | "muted"
>;
type Operations = Omit<AudioPlaybackValue, keyof PlayerState>;

const AT_REST = { currentTrack: null, isPlaying: false, isPaused: false, currentTime: 0, duration: 0 };

/** The automatic logout waits while something sounds. */
const announce = (isPlaying: boolean) => sendWindowEvent("audioPlayback:stateChange", { isPlaying });

/** The desktop host wants to know, too; what it answers doesn't matter. */
const tellHost = (isActive: boolean) =>
  void Promise.resolve(api().recording.setActive(isActive)).catch(() => undefined);

/** The journal's one player: whatever starts replaces what sounded before. */
export function createAudioPlayer() {
  const state = createStore<PlayerState>({ ...AT_REST, volume: 1, muted: false });
  const element = new Audio();
  element.preload = "metadata";
  /** Addresses of clips that were read already, by media path. */
  const addresses = new Map<string, string>();
  /** Ends with the clip that it was made for, so that nothing late reaches the next one. */
  let turn = new AbortController();

  async function addressOf(src: string): Promise<string> {
    if (!src || /^(blob|data):/.test(src)) return src;
    const known = addresses.get(src);
    if (known) return known;
    const contents = await readMedia(src);
    if (!contents) return src;
    const address = audioBlobUrl(contents, src);
    addresses.set(src, address);
    return address;
  }

  function silence(): void {
    const wasPlaying = state.get().isPlaying;
    element.pause();
    state.set({ isPlaying: false, isPaused: false, currentTime: 0 });
    if (wasPlaying) announce(false);
  }

  function empty(): void {
    element.removeAttribute("src");
    element.load();
  }

  async function start(): Promise<void> {
    const { signal } = turn;
    try {
      await element.play();
    } catch (error) {
      // Another clip, a pause or a stop came first: that is no failure.
      if (signal.aborted || (error as DOMException).name === "AbortError") return;
      console.error("Playback error:", error);
      silence();
    }
  }

  async function play(track: AudioTrackRef): Promise<void> {
    const { currentTrack, isPaused } = state.get();
    if (currentTrack?.src === track.src && isPaused) return start();
    turn.abort();
    turn = new AbortController();
    const { signal } = turn;
    state.set({ currentTrack: track, currentTime: 0, duration: 0 });
    try {
      const address = await addressOf(track.src);
      if (signal.aborted) return;
      element.src = address;
    } catch (error) {
      console.error("Error loading audio file:", error);
      if (signal.aborted) return;
      silence();
      empty();
      return;
    }
    await start();
  }

  const onLength = (seconds: number) => {
    if (Number.isFinite(seconds) && seconds > 0) state.set({ duration: seconds });
  };
  const LISTENERS: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
    play: () => {
      // The player may have been stopped since.
      if (element.paused) return;
      state.set({ isPlaying: true, isPaused: false });
      announce(true);
      tellHost(true);
    },
    pause: () => {
      if (!element.paused || !state.get().isPlaying) return;
      state.set({ isPaused: true });
      announce(false);
    },
    ended: () => {
      state.set({ isPlaying: false, isPaused: false, currentTime: 0 });
      announce(false);
    },
    timeupdate: () => {
      if (state.get().isPlaying) state.set({ currentTime: element.currentTime });
    },
    durationchange: () => onLength(element.duration),
    loadedmetadata: () => {
      if (!Number.isFinite(element.duration)) findLength(element.src, onLength, turn.signal);
    },
  };
  for (const [event, listener] of Object.entries(LISTENERS)) element.addEventListener(event, listener);

  function stop(): void {
    turn.abort();
    element.pause();
    empty();
    state.set(AT_REST);
    announce(false);
    tellHost(false);
  }

  const operations: Operations = {
    play: (track) => void play(track),
    pause: () => element.pause(),
    resume: () => {
      const { currentTrack } = state.get();
      // Without a source the clip couldn't be read: it is tried again.
      if (element.src) void start();
      else if (currentTrack) void play(currentTrack);
    },
    stop,
    seek: (seconds) => {
      element.currentTime = seconds;
      state.set({ currentTime: seconds });
    },
    setVolume: (value) => {
      element.volume = Math.min(1, Math.max(0, value));
      state.set({ volume: element.volume });
    },
    toggleMute: () => {
      element.muted = !element.muted;
      state.set({ muted: element.muted });
    },
  };

  return {
    state,
    operations,
    /** The journal closes: it falls silent, and its clips leave the memory. */
    release(): void {
      if (state.get().currentTrack) stop();
      for (const address of addresses.values()) URL.revokeObjectURL(address);
      addresses.clear();
    },
  };
}
