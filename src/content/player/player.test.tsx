import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Bridge } from "#/bridge/contract";
import { bytesToBase64 } from "#/lib/bytes";
import { onWindowEvent } from "#/lib/events";
import { AudioMiniPlayer } from "./AudioMiniPlayer";
import { AudioPlaybackProvider } from "./AudioPlaybackProvider";
import { audioBlobUrl } from "./audioBlobUrl";
import { type AudioPlaybackValue, useAudioPlayback } from "./context";
import { formatMinutesSeconds, formatPlaybackTime, miniPlayerTitle } from "./times";

/** A quiet tone, as a sound file that knows its length. */
function tone(seconds: number): Uint8Array {
  const rate = 8000;
  const samples = seconds * rate;
  const view = new DataView(new ArrayBuffer(44 + samples));
  const write = (at: number, text: string) =>
    new TextEncoder().encode(text).forEach((letter, i) => view.setUint8(at + i, letter));
  write(0, "RIFF");
  view.setUint32(4, 36 + samples, true);
  write(8, "WAVEfmt ");
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate, true);
  view.setUint16(32, 1, true);
  view.setUint16(34, 8, true);
  write(36, "data");
  view.setUint32(40, samples, true);
  for (let i = 0; i < samples; i++) view.setUint8(44 + i, 128 + 20 * Math.sin(i / 3));
  return new Uint8Array(view.buffer);
}

/** What the browser's own recorder stores: a file without a length. */
async function recording(ms: number): Promise<Uint8Array> {
  const context = new AudioContext();
  const output = context.createMediaStreamDestination();
  const source = context.createOscillator();
  source.connect(output);
  source.start();
  const recorder = new MediaRecorder(output.stream, { mimeType: "audio/webm;codecs=opus" });
  const parts: Blob[] = [];
  recorder.addEventListener("dataavailable", ({ data }) => parts.push(data));
  const stopped = new Promise((resolve) => recorder.addEventListener("stop", resolve));
  recorder.start();
  await new Promise((resolve) => setTimeout(resolve, ms));
  recorder.stop();
  await stopped;
  await context.close();
  return new Uint8Array(await new Blob(parts).arrayBuffer());
}

const clips: Record<string, Uint8Array> = {};
const read = vi.fn(async (path: string) => {
  const clip = clips[path];
  if (!clip) throw new Error(`No file ${path}`);
  return bytesToBase64(clip);
});
const setActive = vi.fn(async () => undefined);
let told: boolean[];
let stopListening: () => void;
let player: AudioPlaybackValue;

function Watch() {
  player = useAudioPlayback()!;
  return null;
}

beforeEach(async () => {
  vi.clearAllMocks();
  vi.spyOn(console, "error").mockReturnValue();
  window.api = { files: { read }, recording: { setActive } } as unknown as Bridge;
  told = [];
  stopListening = onWindowEvent("audioPlayback:stateChange", ({ isPlaying }) => told.push(isPlaying));
  clips["media/long.webm"] = tone(20);
  clips["media/short.webm"] = tone(0.3);
  await render(
    <AudioPlaybackProvider>
      <Watch />
      <AudioMiniPlayer />
    </AudioPlaybackProvider>,
  );
  // Browsers let a page sound only after somebody has touched it.
  await userEvent.click(document.body);
});
afterEach(() => {
  stopListening();
  vi.restoreAllMocks();
});

const isSounding = () => player.isPlaying && !player.isPaused;
const play = async (name: string) => {
  player.play({ src: `media/${name}.webm`, name });
  await expect.poll(isSounding).toBe(true);
};

test("a clip plays, pauses, goes on where it was and ends", async () => {
  await play("long");
  await expect.poll(() => player.currentTime).toBeGreaterThan(0.2);
  await expect.poll(() => player.duration).toBe(20);
  player.pause();
  await expect.poll(() => player.isPaused).toBe(true);
  const { currentTime } = player;
  await play("long");
  expect(player.currentTime).toBeGreaterThanOrEqual(currentTime);
  expect(read).toHaveBeenCalledTimes(1);
  expect(told).toEqual([true, false, true]);

  // It may have ended before anybody looks.
  player.play({ src: "media/short.webm", name: "short" });
  await expect.poll(() => told.slice(3, 5)).toEqual([true, false]);
  await expect
    .poll(() => player)
    .toMatchObject({ isPlaying: false, currentTime: 0, duration: 0.3, currentTrack: { name: "short" } });
  expect(setActive).not.toHaveBeenCalledWith(false);
  const { length } = told;
  player.resume();
  await expect.poll(() => told[length]).toBe(true);
});

test.each([
  ["seeks", true],
  ["doesn't seek, like Firefox,", false],
])(
  "where the browser %s in a recording without a length, it gets one, and plays on meanwhile",
  async (_, seeks) => {
    if (!seeks) vi.spyOn(HTMLMediaElement.prototype, "currentTime", "set").mockReturnValue(undefined);
    const began = performance.now();
    clips["media/voice.webm"] = await recording(3000);
    const longest = (performance.now() - began) / 1000;
    await play("voice");
    await expect.poll(() => player.duration).toBeGreaterThan(1);
    expect(player.duration).toBeLessThan(longest);
    expect(isSounding()).toBe(true);
    expect(told).toEqual([true]);
    await expect.poll(() => player.currentTime).toBeGreaterThan(0.3);
  },
);

test("a clip that can't be read stops the one before, and can be tried again", async () => {
  await play("long");
  player.play({ src: "media/lost.webm", name: "lost" });
  await expect.poll(() => player.isPlaying).toBe(false);
  expect(player).toMatchObject({ currentTrack: { name: "lost" }, currentTime: 0, duration: 0 });
  expect(told).toEqual([true, false]);
  expect(console.error).toHaveBeenCalledWith("Error loading audio file:", expect.any(Error));
  clips["media/lost.webm"] = tone(5);
  player.resume();
  await expect.poll(isSounding).toBe(true);

  clips["media/noise.webm"] = new Uint8Array(500);
  player.play({ src: "media/noise.webm", name: "noise" });
  await expect.poll(() => player.isPlaying).toBe(false);
  expect(told.at(-1)).toBe(false);
});

test("a stopped player stays stopped, whatever arrives late", async () => {
  let answer = (_contents: string) => {};
  read.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  player.play({ src: "media/slow.webm", name: "slow" });
  player.stop();
  answer(bytesToBase64(tone(5)));
  await play("long");
  player.stop();
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(player).toMatchObject({ currentTrack: null, isPlaying: false, isPaused: false, currentTime: 0 });
  expect(told.at(-1)).toBe(false);
  expect(setActive).toHaveBeenLastCalledWith(false);
});

test("the mini-player pauses, seeks, changes the volume, moves inside the window and closes", async () => {
  await page.viewport(800, 600);
  await play("long");
  await expect.poll(() => player.duration).toBe(20);
  // First, so that the sound doesn't run away from what is looked at.
  await page.getByRole("button", { name: "Pausieren" }).click();
  await expect.element(page.getByRole("button", { name: "Abspielen" })).toBeVisible();
  await page.getByRole("slider", { name: "Position" }).click();
  await expect.poll(() => Math.round(player.currentTime)).toBe(10);
  await expect.element(page.getByText("0:10 / 0:20")).toBeVisible();

  await page.getByRole("button", { name: "Ton aus" }).click();
  expect(player).toMatchObject({ muted: true, volume: 1 });
  await page.getByRole("slider", { name: "Lautstärke" }).click();
  expect(player.muted).toBe(true);
  expect(player.volume).toBeCloseTo(0.5, 1);

  const card = page.getByRole("region", { name: "Audioplayer" });
  const header = card.element().querySelector("header")!;
  const point = (type: string, clientX: number, clientY: number) =>
    header.dispatchEvent(
      new PointerEvent(type, { clientX, clientY, bubbles: true, cancelable: true, pointerId: 1 }),
    );
  const before = header.getBoundingClientRect();
  point("pointerdown", before.left + 5, before.top + 5);
  point("pointermove", 5000, 20);
  point("pointerup", 5000, 20);
  await expect.poll(() => card.element().getBoundingClientRect().right).toBe(792);
  expect(card.element().getBoundingClientRect().top).toBeLessThan(20);

  await userEvent.click(page.getByRole("button", { name: "Schließen" }));
  await expect.element(card).not.toBeInTheDocument();
});

test("where a set volume doesn't stay, as on iPhones, the speaker only mutes", async () => {
  const set = vi.spyOn(HTMLMediaElement.prototype, "volume", "set");
  set.mockImplementation(function volume(this: HTMLMediaElement, given: number) {
    Object.defineProperty(this, "volume", { value: given, configurable: true });
    setTimeout(() => Reflect.deleteProperty(this, "volume"));
  });
  await play("long");
  // By then the player has tried it.
  await expect.poll(() => player.currentTime).toBeGreaterThan(0.3);
  await page.getByRole("button", { name: "Ton aus" }).click();
  await expect.element(page.getByRole("button", { name: "Ton an" })).toHaveFocus();
  await expect.element(page.getByRole("slider", { name: "Lautstärke" })).not.toBeInTheDocument();
  set.mockRestore();
});

test("times and titles", () => {
  expect([0, 75, 600].map(formatMinutesSeconds)).toEqual(["0:00", "1:15", "10:00"]);
  expect([0, -5, Infinity, Number.NaN, 59.9, 65, 3600].map(formatPlaybackTime)).toEqual([
    "0:00",
    "0:00",
    "0:00",
    "0:00",
    "0:59",
    "1:05",
    "60:00",
  ]);
  expect(
    ["1718000000000-42-Urlaub-recording.webm", "17-42-recording.webm", "17-42-.ogg", "Mum.m4a"].map(
      miniPlayerTitle,
    ),
  ).toEqual(["Urlaub", "recording", "Audio", "Mum.m4a"]);
});

test("recordings of a phone and of a browser keep their kind", async () => {
  const typeOf = async (name: string) => (await (await fetch(audioBlobUrl("AAAA", name))).blob()).type;
  expect(await typeOf("media/a.M4A")).toBe("audio/mp4");
  expect(await typeOf("media/a.ogg")).toBe("audio/webm");
});
