import { expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { sendWindowEvent } from "#/lib/events";
import type { EntryMediaItem } from "../../entry";
import { createPreviews } from "./previews";

test("a photo that comes to the device later than its entry shows by itself", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const read = vi.fn(async (): Promise<string> => Promise.reject(new Error("No such file")));
  window.api = { files: { read } } as unknown as Bridge;
  const onChange = vi.fn();
  const photo: EntryMediaItem = { type: "image", path: "media/sea.png", name: "sea.png", mime: "image/png" };
  const previews = createPreviews(onChange);
  previews.show([photo]);
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());

  read.mockResolvedValue("AAAA");
  sendWindowEvent("quillaby:entries-synced");
  await vi.waitFor(() =>
    expect(onChange).toHaveBeenCalledWith({ [photo.path]: "data:image/png;base64,AAAA" }),
  );

  previews.show([]);
  read.mockClear();
  sendWindowEvent("quillaby:entries-synced");
  expect(read).not.toHaveBeenCalled();
});
