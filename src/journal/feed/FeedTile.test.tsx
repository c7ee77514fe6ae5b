import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { FeedTile } from "./FeedTile";

test("a cover that can't be loaded leaves the tile of a day without one", async () => {
  const onError = vi.fn();
  document.addEventListener("error", onError, { capture: true, once: true });
  const entry = {
    id: "pasted",
    title: "Pasted",
    content: '<img src="https://pictures.invalid/snow.jpg">',
    coverImage: "content:0",
    createdAt: "2026-12-20T12:00:00.000Z",
    updatedAt: "2026-12-20T12:00:00.000Z",
  };
  const { container } = await render(<FeedTile entry={entry} form="free" />);
  await expect.poll(() => onError.mock.calls.length).toBe(1);
  await expect.poll(() => container.querySelector("img")).toBeNull();
});
