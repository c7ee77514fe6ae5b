import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";

const TICK_MS = 1000;
const ACTIVE_KEYS = new Set(["Enter", "Backspace", "Delete", "Tab"]);

/**
 * The automatic logout: counts down while nobody types or clicks, and ends by the clock, also after a
 * night in which the device slept. It keeps its own state, so that a keystroke redraws nothing.
 */
export function createCountdown(readSettings: () => SettingsRecord | undefined, onEnd: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let endAt: number | null = null;
  let isPaused = false;
  let isRecording = false;
  let remainingAtPause = 0;

  const remaining = () => Math.max(0, (endAt ?? 0) - Date.now());

  const tick = () => {
    clearTimeout(timer);
    if (endAt === null) return;
    const remainingMs = remaining();
    sendWindowEvent("autoLogout:tick", { running: remainingMs > 0, remainingMs, endAt });
    if (remainingMs > 0) {
      timer = setTimeout(tick, Math.min(TICK_MS, remainingMs));
      return;
    }
    endAt = null;
    onEnd();
  };

  const startWith = (ms: number) => {
    endAt = Date.now() + ms;
    tick();
  };

  const start = () => {
    const settings = readSettings();
    const minutes = settingOf(settings, "autoLogoutMinutes");
    if (isPaused || !settingOf(settings, "autoLogoutEnabled") || minutes <= 0) return;
    // With less, nobody could reach the settings to take it back.
    startWith(Math.max(1, minutes) * 60_000);
  };

  /** Somebody is there, or the page is back: once the time is over, it is too late. */
  const hasEnded = () => endAt !== null && remaining() === 0;

  const activity = () => {
    if (hasEnded()) tick();
    else start();
  };

  const stop = () => {
    clearTimeout(timer);
    endAt = null;
    remainingAtPause = 0;
    sendWindowEvent("autoLogout:tick", { running: false, remainingMs: 0, endAt: null });
  };

  const pause = () => {
    if (isPaused) return;
    if (hasEnded()) return tick();
    isPaused = true;
    clearTimeout(timer);
    remainingAtPause = endAt === null ? 0 : remaining();
    endAt = null;
    sendWindowEvent("autoLogout:tick", {
      running: false,
      remainingMs: remainingAtPause,
      endAt: null,
      paused: true,
    });
  };

  const resume = () => {
    if (!isPaused || isRecording) return;
    isPaused = false;
    if (remainingAtPause > 0) startWith(remainingAtPause);
    else start();
  };

  return {
    start,
    /** A pause goes on; after it the full time counts again. */
    stop,
    activity,
    look: () => {
      if (hasEnded()) tick();
    },
    /** The journal is closed: whatever played or recorded in it has gone too. */
    forgetPauses: () => {
      isPaused = false;
      isRecording = false;
    },
    whilePlaying: (isPlaying: boolean) => (isPlaying ? pause() : resume()),
    whileRecording: (recording: boolean) => {
      isRecording = recording;
      if (recording) pause();
      else resume();
    },
  };
}

export type Countdown = ReturnType<typeof createCountdown>;

/** Lets the countdown hear what happens in the open journal; answers how to end that. */
export function hearActivity(countdown: Countdown): () => void {
  const ending = new AbortController();
  const { signal } = ending;
  window.addEventListener(
    "keydown",
    ({ key }) => {
      if (key.length === 1 || ACTIVE_KEYS.has(key)) countdown.activity();
    },
    { signal },
  );
  window.addEventListener("input", countdown.activity, { signal });
  window.addEventListener(
    "click",
    ({ target }) => {
      if (target instanceof Node && document.body.contains(target)) countdown.activity();
    },
    { signal },
  );
  document.addEventListener("visibilitychange", countdown.look, { signal });
  const stopHearing = [
    onWindowEvent("game:played", countdown.activity),
    onWindowEvent("recording:stateChange", (detail) => countdown.whileRecording(detail.isRecording)),
    onWindowEvent("audioPlayback:stateChange", (detail) => countdown.whilePlaying(detail.isPlaying)),
    onWindowEvent("updateDownload:stateChange", (detail) => countdown.whilePlaying(detail.isDownloading)),
  ];
  return () => {
    ending.abort();
    for (const stop of stopHearing) stop();
    countdown.forgetPauses();
  };
}
