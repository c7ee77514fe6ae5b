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

const PICTURE = "data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7";

test.each([
  [49, 12],
  [49, 22],
  [58, 12],
  [71, 15],
])("the sign of a tile of %i px keeps off its day with text of %i px", async (width, fontSize) => {
  const { documentElement: page } = document;
  page.style.setProperty("--base-font-size", `${fontSize}px`);
  const day = { id: "day", title: "Soup", createdAt: "2026-12-20T12:00:00.000Z", updatedAt: "" };
  const covered = { ...day, content: `<img src="${PICTURE}">`, coverImage: "content:0" };
  const { container } = await render(
    <div style={{ width }}>
      <FeedTile entry={{ ...day, content: "" }} form="quillaby" />
      <FeedTile entry={covered} form="quillaby" />
    </div>,
  );
  await expect.poll(() => container.querySelector("img")).not.toBeNull();
  for (const tile of container.querySelectorAll(".tone-tile")) {
    const sign = tile.querySelector("svg")!.getBoundingClientRect();
    const figure = document.createRange();
    figure.selectNodeContents(tile.querySelector(".tabular-nums")!);
    const { left, top, right, height } = figure.getBoundingClientRect();
    const isBeside = sign.left >= right || sign.right <= left;
    // A fifth of the line above the figures is empty.
    expect(isBeside || sign.bottom <= top + height / 5).toBe(true);
  }
  page.style.removeProperty("--base-font-size");
});
