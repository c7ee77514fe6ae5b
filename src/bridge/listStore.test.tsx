import { afterEach, expect, test, vi } from "vitest";
import { browserFiles } from "#/platform/browserFiles";
import { createListStore } from "./listStore";

afterEach(() => void vi.restoreAllMocks());

const add = (word: string) => (words: string[]) => ({ items: [...words, word], answer: undefined });

test.each(["before", "after"])(
  "a page that the browser kept just %s a write doesn't write over what others have written since",
  async (moment) => {
    vi.spyOn(console, "error").mockReturnValue();
    const files = browserFiles(`kept-${moment}`);
    const openWindow = (rest = async () => undefined as void) =>
      createListStore<string>(files, {
        name: "words",
        read: (text) => JSON.parse(text ?? "[]") as string[],
        write: async (words, writeText) => {
          if (moment === "before") await rest();
          await writeText(JSON.stringify(words));
          if (moment === "after") await rest();
        },
      });

    let goOn = () => undefined as void;
    const slowly = vi.fn(() => new Promise<void>((resolve) => (goOn = resolve)));
    const kept = openWindow(slowly);
    const failed = kept.change(add("kept")).catch(() => "failed");
    await vi.waitFor(() => expect(slowly).toHaveBeenCalled());
    dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));
    expect(await failed).toBe("failed");
    // Somebody still holds words: otherwise the page would be loaded anew.
    addEventListener("beforeunload", (event) => event.preventDefault(), { once: true });
    dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }));

    const other = openWindow();
    await other.change(add("other"));
    goOn();
    slowly.mockResolvedValue();
    await kept.change(add("later"));
    expect((await openWindow().getLoaded()).sort()).toEqual(["kept", "later", "other"]);
  },
);
