import { useRef, useState } from "react";
import { HashRouter, type Location, type NavigateFunction, useLocation, useNavigate } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { replaceAddress } from "#/frame/historyStep";
import { Dialog } from "#/ui/Dialog";
import { PageArea } from "./PageArea";

let finishLoading: () => void;
let router: { location: Location; navigate: NavigateFunction };

/** An entry's page turns from entry to entry; the one called "late" takes its time. */
function Pages() {
  router = { location: useLocation(), navigate: useNavigate() };
  const { pathname, search } = router.location;
  const [isLoaded, setLoaded] = useState(false);
  finishLoading = () => setLoaded(true);
  const name = pathname + search;
  if (name === "/late" && !isLoaded) return <main aria-busy="true" />;
  return (
    <main key={name} style={{ height: 3000 }}>
      <h1>{name}</h1>
      <a href="#/journal?id=2" style={{ display: "block", marginTop: 800 }}>
        Next
      </a>
      <a href="#/late">Late</a>
    </main>
  );
}

function Frame() {
  const area = useRef<HTMLDivElement>(null);
  return (
    <HashRouter>
      <button type="button">Tab</button>
      <div style={{ height: 400, display: "flex", flexDirection: "column" }}>
        <PageArea area={area}>
          <Pages />
        </PageArea>
      </div>
    </HashRouter>
  );
}

const heading = (name: string) => page.getByRole("heading", { name, exact: true });
const link = (name: string) => page.getByRole("link", { name });
const area = () => page.getByRole("main").element().parentElement as HTMLElement;
const scroll = async (top: number) => {
  area().scrollTo(0, top);
  await new Promise((resolve) => area().addEventListener("scroll", resolve, { once: true }));
};

beforeEach(() => void (location.hash = "/journal?id=1"));
afterEach(() => void (location.hash = ""));

test("each step forward begins at the top, and each step back where it was left", async () => {
  await render(<Frame />);
  await expect.element(heading("/journal?id=1")).toHaveFocus();
  await scroll(700);
  // A plain link to the same page.
  await link("Next").click();
  await expect.element(heading("/journal?id=2")).toHaveFocus();
  expect(area().scrollTop).toBe(0);
  await scroll(900);
  void router.navigate("/journal?id=3");
  await expect.element(heading("/journal?id=3")).toHaveFocus();
  expect(area().scrollTop).toBe(0);
  // Only the address changes.
  await scroll(300);
  void router.navigate("/journal/3", { replace: true });
  await expect.element(heading("/journal/3")).toBeInTheDocument();
  expect(area().scrollTop).toBe(300);
  // A page that is saved on the way out gets its address at the last moment.
  replaceAddress(router, "/journal/3/saved");
  void router.navigate("/feed");
  await expect.element(heading("/feed")).toHaveFocus();
  history.back();
  await expect.element(heading("/journal/3/saved")).toBeInTheDocument();
  await vi.waitFor(() => expect(area().scrollTop).toBe(300));

  history.back();
  await expect.element(heading("/journal?id=2")).toBeInTheDocument();
  await vi.waitFor(() => expect(area().scrollTop).toBe(900));
  history.back();
  await vi.waitFor(() => expect(area().scrollTop).toBe(700));
  // On the way they took.
  await expect.element(link("Next")).toHaveFocus();
  history.go(2);
  await vi.waitFor(() => expect(area().scrollTop).toBe(300));
});

test("a page that comes under a dialog has the focus after it", async () => {
  location.hash = "/late";
  const frame = (isAsking: boolean) => (
    <>
      <Frame />
      {isAsking && (
        <Dialog title="News">
          <button type="button">Read</button>
        </Dialog>
      )}
    </>
  );
  const { rerender } = await render(frame(false));
  await vi.waitFor(() => expect(document.activeElement).toBe(area()));
  await rerender(frame(true));
  await expect.element(page.getByRole("button", { name: "Read" })).toHaveFocus();
  finishLoading();
  await expect.element(heading("/late")).toBeInTheDocument();
  await rerender(frame(false));
  await expect.element(heading("/late")).toHaveFocus();
});

test("whoever listens hears the heading of a page that comes late", async () => {
  await render(<Frame />);
  await expect.element(heading("/journal?id=1")).toHaveFocus();
  await link("Late").click();
  await vi.waitFor(() => expect(document.activeElement).toBe(area()));
  history.back();
  await expect.element(link("Late")).toHaveFocus();
  history.forward();
  await vi.waitFor(() => expect(document.activeElement).toBe(area()));
  finishLoading();
  await expect.element(heading("/late")).toHaveFocus();

  // The focus stays on a tab; the page's name is said.
  await page.getByRole("button", { name: "Tab" }).click();
  void router.navigate("/feed");
  await expect.element(page.getByRole("status")).toHaveTextContent("/feed");
  await expect.element(page.getByRole("button", { name: "Tab" })).toHaveFocus();
});
