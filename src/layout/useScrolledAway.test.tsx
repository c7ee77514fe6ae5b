import { useLayoutEffect, useRef } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { useScrolledAway } from "./useScrolledAway";

/** A page that scrolls by itself, and begins where somebody had left it. */
function Page({ left }: { left: number }) {
  const main = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    main.current?.scrollTo(0, left);
  }, [left]);
  return (
    <main ref={main} style={{ height: 400, overflow: "auto" }}>
      <div style={{ height: 3000 }} />
    </main>
  );
}

function Frame({ path, left = 0 }: { path: string; left?: number }) {
  return (
    <>
      <output>{useScrolledAway(path) ? "reads on" : "is there"}</output>
      <Page key={path} left={left} />
    </>
  );
}

const scroll = async (by: number) => {
  const main = page.getByRole("main").element();
  main.scrollBy(0, by);
  await new Promise((resolve) => main.addEventListener("scroll", resolve, { once: true }));
};
const somebody = (does: string) => expect.element(page.getByRole("status")).toHaveTextContent(does);

test("who comes back to a page, also to its middle, only reads on with the next scroll", async () => {
  const { rerender } = await render(<Frame path="/feed" />);
  for (const left of [0, 900]) {
    await somebody("is there");
    await scroll(100);
    await scroll(100);
    await somebody("reads on");
    await rerender(<Frame path="/" />);
    await rerender(<Frame path="/feed" left={left} />);
    // The page's own scroll is told in the next picture.
    await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
  }
  await somebody("is there");
  await scroll(100);
  await somebody("reads on");
  await scroll(-100);
  await somebody("is there");
});
