import { expect, test, vi } from "vitest";
import { onNamedEvent, sendOnceHeard } from "./events";

test("a wish that travels with a navigation reaches the page that comes, once", async () => {
  sendOnceHeard("open-wishlist", "now");
  // Drawn twice, as React does while developing.
  const dropped = vi.fn();
  onNamedEvent("open-wishlist", dropped)();
  const heard = vi.fn();
  const stop = onNamedEvent("open-wishlist", heard);
  await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith("now"));
  expect(dropped).not.toHaveBeenCalled();

  sendOnceHeard("open-wishlist", "at once");
  expect(heard).toHaveBeenLastCalledWith("at once");
  stop();
});
