import { beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { bytesToBase64 } from "#/lib/bytes";
import { coverImageCache } from "./coverCache";
import { normalizeCoverImage } from "./coverImage";
import { resolveCoverImage } from "./resolveCoverImage";

const picture = (path: string) => ({ type: "image" as const, path, name: path, mime: "image/png" });
const PICTURE = '<img src="a.png">';

test.each([
  ["its first picture", [picture("a"), picture("b")], "", null, "media:a"],
  ["the chosen one", [picture("a"), picture("b")], "", "media:b", "media:b"],
  ["another for one that is gone", [picture("a")], "", "media:b", "media:a"],
  ["one of the text", [], PICTURE, null, "content:0"],
  ["the second of the text", [], PICTURE + PICTURE, "content:1", "content:1"],
  ["no third of two", [], PICTURE + PICTURE, "content:2", "content:0"],
  ["what another version wrote", [], "", "page:7", "page:7"],
  ["nothing without a picture", [], "text", "content:0", null],
])("a cover is %s", (_, media, content, reference, cover) => {
  expect(normalizeCoverImage(media, content, reference)).toBe(cover);
});

async function photo(width: number, height: number): Promise<string> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d")!;
  context.fillStyle = "tomato";
  context.fillRect(0, 0, width, height);
  const blob = await canvas.convertToBlob({ type: "image/png" });
  return bytesToBase64(new Uint8Array(await blob.arrayBuffer()));
}

async function sizeOf(address: string | null): Promise<[number, number]> {
  const image = new Image();
  image.src = address ?? "";
  await image.decode();
  return [image.naturalWidth, image.naturalHeight];
}

const read = vi.fn<(path: string) => Promise<string>>();
beforeEach(() => {
  coverImageCache.clear();
  read.mockReset();
  window.api = { files: { read } } as unknown as Bridge;
});

test("photos become small covers, and each is read once", async () => {
  read.mockResolvedValue(await photo(1200, 600));
  const media = [picture("media/wide.png")];
  for (let i = 0; i < 2; i++) {
    expect(await sizeOf(await resolveCoverImage("media:media/wide.png", "", media))).toEqual([400, 200]);
  }
  expect(read).toHaveBeenCalledExactlyOnceWith("media/wide.png");
  const inText = `<p>x</p><img src="data:image/png;base64,${await photo(90, 30)}">`;
  expect(await sizeOf(await resolveCoverImage("content:0", inText, []))).toEqual([90, 30]);
});

test("a cover that can't be read is none", async () => {
  read.mockRejectedValueOnce(new Error("No such file")).mockResolvedValueOnce("bm8gcGljdHVyZQ==");
  const media = [picture("gone")];
  expect(await resolveCoverImage("media:gone", "", media)).toBeNull();
  expect(await resolveCoverImage("media:gone", "", media)).toBeNull();
  expect(await resolveCoverImage("page:7", "", media)).toBeNull();
  expect(await resolveCoverImage("content:3", PICTURE, media)).toBeNull();
});

test("the latest 300 covers are kept, and what was asked for last is made first", async () => {
  const small = await photo(2, 2);
  const asked: string[] = [];
  read.mockImplementation(async (path) => {
    asked.push(path);
    return small;
  });
  const ask = (from: number, to: number) =>
    Array.from({ length: to - from }, (_, i) => resolveCoverImage(`media:${from + i}`, "", []));
  const above = ask(0, 155);
  await Promise.resolve();
  await Promise.all([...above, ...ask(155, 310)]);
  expect(asked.slice(2, 4)).toEqual(["155", "156"]);
  expect(coverImageCache.size).toBe(300);
});
