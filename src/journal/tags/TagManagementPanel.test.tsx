import { beforeEach, expect, test, vi } from "vitest";
import { cdp, page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Bridge } from "#/bridge/contract";
import { onWindowEvent } from "#/lib/events";
import { TagManagementPanel } from "./TagManagementPanel";

const db = { getAllTags: vi.fn(), renameTag: vi.fn(), deleteTag: vi.fn(), deleteAllTags: vi.fn() };

beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(console, "error").mockReturnValue();
  db.getAllTags.mockReset().mockResolvedValue([
    { tag: "winter", count: 2 },
    { tag: "walk", count: 1 },
  ]);
  for (const change of [db.renameTag, db.deleteTag, db.deleteAllTags])
    change.mockReset().mockResolvedValue({});
  window.api = { db } as unknown as Bridge;
});

test("tags are renamed and removed, and the entries in memory learn of it", async () => {
  const synced = vi.fn();
  const stop = onWindowEvent("quillaby:entries-synced", synced);
  await render(<TagManagementPanel />);
  const rename = page.getByRole("button", { name: "Umbenennen: winter" });

  await rename.click();
  await userEvent.keyboard("{Enter}");
  expect(db.renameTag).not.toHaveBeenCalled();
  await rename.click();
  await page.getByRole("textbox").fill(" snow ");
  await userEvent.keyboard("{Enter}");
  await vi.waitFor(() => expect(db.renameTag).toHaveBeenCalledExactlyOnceWith("winter", "snow"));
  await vi.waitFor(() => expect(synced).toHaveBeenCalledTimes(1));

  vi.spyOn(window, "confirm").mockReturnValueOnce(false).mockReturnValueOnce(true);
  const remove = page.getByRole("button", { name: "Löschen: walk" });
  await remove.click();
  expect(db.deleteTag).not.toHaveBeenCalled();
  await remove.click();
  await vi.waitFor(() => expect(db.deleteTag).toHaveBeenCalledWith("walk"));
  stop();
});

test("the Enter and the Escape of a word that is being composed leave the new name open", async () => {
  await render(<TagManagementPanel />);
  await page.getByRole("button", { name: "Umbenennen: winter" }).click();
  await page.getByRole("textbox").fill("ゆき");
  for (const key of ["Enter", "Escape"])
    await cdp().send("Input.dispatchKeyEvent", { type: "rawKeyDown", key, windowsVirtualKeyCode: 229 });
  await expect.element(page.getByRole("textbox")).toHaveValue("ゆき");
  expect(db.renameTag).not.toHaveBeenCalled();
});

test("a failed rename says so and keeps the typed text", async () => {
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  db.renameTag.mockRejectedValue(new Error("full"));
  await render(<TagManagementPanel />);
  await page.getByRole("button", { name: "Umbenennen: walk" }).click();
  await page.getByRole("textbox").fill("stroll");
  await userEvent.keyboard("{Enter}");
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith("Fehler beim Umbenennen des Tags"));
  await expect.element(page.getByRole("textbox")).toHaveValue("stroll");
});
