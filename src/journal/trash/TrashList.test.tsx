import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { createMobileApi } from "#/bridge/mobileApi";
import { onWindowEvent, sendWindowEvent } from "#/lib/events";
import { TrashList } from "./TrashList";

test("deleted entries can be restored one by one, and lists hear of it", async () => {
  const { db } = (window.api = createMobileApi());
  await db.wipeAllEntries();
  for (const id of ["a", "b"]) await db.createEntry({ id, title: id === "a" ? "Snow" : "" });
  await render(<TrashList isLightTheme={false} lang="en" />);
  expect(page.getByRole("button").elements()).toHaveLength(0);

  for (const id of ["a", "b"]) await db.deleteEntry(id);
  sendWindowEvent("quillaby:entry-changed");
  await page.getByRole("button", { name: "Trash (2)" }).click();
  await expect.element(page.getByText("Untitled")).toBeVisible();

  const heard: string[] = [];
  const stops = (["quillaby:entry-changed", "quillaby:entries-synced"] as const).map((name) =>
    onWindowEvent(name, () => heard.push(name)),
  );
  await page.getByRole("button", { name: "Restore: Snow" }).click();
  await expect.element(page.getByRole("button", { name: "Trash (1)" })).toBeVisible();
  expect(heard).toEqual(["quillaby:entry-changed", "quillaby:entries-synced"]);
  expect(await db.getEntry("a")).toMatchObject({ deletedAt: null });

  const failure = vi.spyOn(console, "error").mockReturnValue();
  const update = vi.spyOn(db, "updateEntry").mockRejectedValue(new Error("The device is full"));
  await page.getByRole("button", { name: "Restore: Untitled" }).click();
  await expect.poll(() => failure.mock.calls[0]?.[0]).toBe("Failed to restore entry:");
  await expect.element(page.getByRole("button", { name: "Trash (1)" })).toBeVisible();

  update.mockRestore();
  await page.getByRole("button", { name: "Restore: Untitled" }).click();
  await expect.element(page.getByRole("button", { name: /Trash/ })).not.toBeInTheDocument();
  for (const stop of stops) stop();
});
