/*
 * Walks one late page through a failing address, two good ones and back, by changing the hash. The
 * same route serves them all, so React can keep the page in place while just the id differs.
 */
import { useEffect } from "react";
import { HashRouter, useParams, Routes, Route } from "react-router";
import { afterEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { lateView } from "./lateView";

afterEach(() => {
  location.hash = "";
  vi.restoreAllMocks();
});

test("one entry that can't be drawn withholds no other, and a page that stands stays", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const opened = vi.fn();
  function Entry() {
    const { id } = useParams();
    if (id === "broken") throw new Error("can't be drawn");
    // Counts mounts, not renders: the empty list runs it once for each time the entry is put on
    // the page.
    useEffect(opened, []);
    return <h1>{id}</h1>;
  }
  const Page = lateView(async () => Entry);
  location.hash = "/broken";
  await render(
    <HashRouter>
      <Routes>
        <Route path="/:id" element={<Page />} />
      </Routes>
    </HashRouter>,
  );
  await expect.element(page.getByRole("alert")).toBeInTheDocument();
  location.hash = "/snow";
  await expect.element(page.getByRole("heading", { name: "snow" })).toBeInTheDocument();
  location.hash = "/rain";
  await expect.element(page.getByRole("heading", { name: "rain" })).toBeInTheDocument();
  // Snow to rain keeps the mounted entry; a remount would make it 2.
  expect(opened).toHaveBeenCalledTimes(1);
  location.hash = "/broken";
  await expect.element(page.getByRole("alert")).toBeInTheDocument();
});
