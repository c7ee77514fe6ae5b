import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { giveFile } from "#/platform/share";
import { FileQuestion } from "./FileQuestion";

const share = vi.fn<(shared: ShareData) => Promise<void>>();
const download = vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(() => undefined);
const saveButton = page.getByRole("button", { name: "Datei speichern" });
const give = () => giveFile("backup.quillaby", (write) => write(new Uint8Array(9)));
const refuse = (message: string, name: string) =>
  share.mockRejectedValueOnce(new DOMException(message, name));
const asTooLate = () => refuse("The request is not allowed by the user agent", "NotAllowedError");
const openOn = (standalone: boolean, maxTouchPoints: number) =>
  Object.defineProperties(navigator, {
    standalone: { value: standalone, configurable: true },
    maxTouchPoints: { value: maxTouchPoints, configurable: true },
    share: { value: share, configurable: true },
  });

beforeEach(() => {
  share.mockReset().mockResolvedValue();
  download.mockClear();
  openOn(true, 5);
});

test.each([
  ["an iPhone's Home Screen, which saves no download", true, 5, 1],
  ["Safari on an iPhone", false, 5, 0],
  ["a Mac's Dock, whose share sheet saves no file", true, 0, 0],
])("%s gets a file in its own way", async (_, standalone, touchPoints, shared) => {
  openOn(standalone, touchPoints);
  await give();
  expect([share.mock.calls.length, download.mock.calls.length]).toEqual([shared, 1 - shared]);
});

test("a file that comes long after the last press waits for another, also when its share sheet was closed", async () => {
  await render(<FileQuestion />);
  asTooLate();
  const done = vi.fn();
  const giving = give().then(done);
  await expect.element(saveButton).toBeVisible();
  refuse("Abort due to cancellation of share.", "AbortError");
  await saveButton.click();
  await vi.waitFor(() => expect(share).toHaveBeenCalledTimes(2));
  await expect.element(saveButton).toBeVisible();
  expect(done).not.toHaveBeenCalled();
  await saveButton.click();
  await giving;
  await expect.element(saveButton).not.toBeInTheDocument();
  const [{ files }] = share.mock.lastCall!;
  expect(files?.map(({ name, size }) => [name, size])).toEqual([["backup.quillaby", 9]]);
});

test.each([
  ["somebody cancels", () => page.getByRole("button", { name: "Abbrechen" }).click(), "Share canceled"],
  [
    "the file can't be read",
    () => (refuse("Abort due to error while reading files.", "AbortError"), saveButton.click()),
    "Abort due to error",
  ],
])("it is no success when %s", async (_, press, reason) => {
  await render(<FileQuestion />);
  asTooLate();
  const refused = expect(give()).rejects.toThrow(reason);
  await expect.element(saveButton).toBeVisible();
  await press();
  await refused;
  await expect.element(saveButton).not.toBeInTheDocument();
});

test("the question goes with the view that is locked", async () => {
  const { unmount } = await render(<FileQuestion />);
  asTooLate();
  const refused = expect(give()).rejects.toThrow("Share canceled");
  await expect.element(saveButton).toBeVisible();
  await unmount();
  await refused;
});
