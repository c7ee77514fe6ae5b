import { beforeEach, expect, test, vi } from "vitest";
import type { ShownAttachment } from "../attachments/shown";
import { createMediaUrls } from "./mediaUrls";

const open = new Set<string>();
beforeEach(() => {
  open.clear();
  let count = 0;
  vi.spyOn(URL, "createObjectURL").mockImplementation(() => {
    const url = `blob:${++count}`;
    open.add(url);
    return url;
  });
  vi.spyOn(URL, "revokeObjectURL").mockImplementation((url) => void open.delete(url));
});

/** Pictures that are decrypted when the test says so. */
function pictures(count: number, size = 1000) {
  const started: number[] = [];
  const finish: (() => Promise<void>)[] = [];
  const list = Array.from({ length: count }, (_, i): ShownAttachment => {
    const read = () =>
      new Promise<string>((resolve) => {
        started.push(i);
        finish[i] = async () => {
          resolve(btoa("picture"));
          await new Promise((done) => setTimeout(done));
        };
      });
    return { name: `${i}.jpg`, type: "image", size, read };
  });
  return { list, started, finish };
}

test("whoever scrolls fast gets what is before them, not what has gone by", async () => {
  const urls = createMediaUrls();
  const { list, started, finish } = pictures(20);
  const tell = vi.fn();
  const leave = list.map((picture) => urls.want(picture, tell));
  expect(started).toEqual([0, 1, 2]);
  for (const i of [3, 4, 5, 19]) leave[i]!();
  await finish[0]!();
  expect([tell.mock.calls.length, urls.look(list[0]!)]).toEqual([1, "blob:1"]);
  await finish[1]!();
  await finish[2]!();
  expect(started).toEqual([0, 1, 2, 18, 17, 16]);
});

test("what is far away is given back, the oldest first; a closed chat leaves nothing readable", async () => {
  const urls = createMediaUrls();
  const { list, finish } = pictures(4, 25_000_000);
  const tell = () => undefined;
  for (const [i, picture] of list.entries()) {
    const leave = urls.want(picture, tell);
    await finish[i]!();
    leave();
  }
  expect([...open]).toEqual(["blob:3", "blob:4"]);
  urls.want(list[3]!, tell);
  expect(urls.look(list[3]!)).toBe("blob:4");

  urls.want(list[0]!, tell);
  urls.revokeAttachmentUrls();
  await finish[0]!();
  expect([...open]).toEqual([]);
});

test("what can't be decrypted is unavailable", async () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  const urls = createMediaUrls();
  for (const read of [async () => "", async () => "no base64!", () => Promise.reject(new Error("gone"))]) {
    const picture: ShownAttachment = { name: "a.jpg", type: "image", size: 1, read };
    await new Promise<void>((resolve) => urls.want(picture, resolve));
    expect(urls.look(picture)).toBeNull();
  }
});
