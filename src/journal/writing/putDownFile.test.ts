import { afterEach, expect, test, vi } from "vitest";
import { createPutDownFile } from "./putDownFile";

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test("once a large text is small, words are put down within a second again", async () => {
  vi.useFakeTimers();
  let now = 0;
  vi.spyOn(performance, "now").mockImplementation(() => now);
  let endWrite!: () => void;
  const write = vi.fn<(path: string, text: string) => Promise<void>>(async () => undefined);
  write.mockReturnValueOnce(new Promise((resolve) => (endWrite = resolve)));
  let sheet = { fields: "large" };
  const type = (fields: string) => {
    sheet = { fields };
    unsaved.writeSoon();
  };
  const unsaved = createPutDownFile(
    { write, list: async () => [], readText: async () => undefined, delete: async () => true },
    { hold: () => undefined, ifFree: async () => undefined },
    ".json",
    () => [sheet],
    ({ fields }) => {
      if (fields === "large") now += 1000;
      return fields;
    },
  );

  type("large");
  await vi.advanceTimersByTimeAsync(1000);
  // The device is still busy with it.
  type("small");
  void unsaved.write();
  type("small, and");
  endWrite();
  await vi.advanceTimersByTimeAsync(0);
  type("small, and more");
  await vi.advanceTimersByTimeAsync(1000);
  expect(write.mock.lastCall?.[1]).toBe('["small, and more"]');
});
