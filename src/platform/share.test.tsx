import { afterEach, expect, test, vi } from "vitest";
import { giveFile } from "./share";

afterEach(() => vi.restoreAllMocks());

test("a file that the browser had no room for is no success", async () => {
  const click = vi.spyOn(HTMLAnchorElement.prototype, "click").mockReturnValue();
  const fill = (write: (piece: Uint8Array<ArrayBuffer>) => Promise<void>) => write(new Uint8Array(9));
  await giveFile("backup.quillaby", fill);
  expect(click).toHaveBeenCalledTimes(1);

  const lost = new DOMException("The requested file could not be read", "NotReadableError");
  vi.spyOn(Blob.prototype, "arrayBuffer").mockRejectedValue(lost);
  await expect(giveFile("backup.quillaby", fill)).rejects.toThrow("no space");
  expect(click).toHaveBeenCalledTimes(1);
});
