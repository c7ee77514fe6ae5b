import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { createMobileApi } from "#/bridge/mobileApi";
import { onNamedEvent } from "#/lib/events";
import { renderIn } from "../../../tests/inLanguage";
import { AccountInitContext, type AccountInitValue, type ServerNotification } from "../init/context";
import { type NotificationsValue, useNotifications } from "./context";
import { NotificationBell } from "./NotificationBell";
import { NotificationProvider } from "./NotificationProvider";

const LIST = "quillaby_notifications_v1";
const now = "2026-05-01T12:00:00.000Z";
const server = (id: number, fields: Partial<ServerNotification> = {}): ServerNotification => ({
  id,
  title: `Notice ${id}`,
  message: "Hello",
  created_at: now,
  ...fields,
});
const stored = () => JSON.parse(localStorage.getItem(LIST) ?? "[]") as { id: string; read: boolean }[];
const storedIds = () => stored().map(({ id }) => id);

let notices: NotificationsValue;
function Reader() {
  notices = useNotifications();
  return null;
}
const show = (batch: ServerNotification[] = [], lang = "en") => {
  const data = { notifications: batch };
  const init = { data, isInitialized: true } as unknown as AccountInitValue;
  return renderIn(
    lang,
    <AccountInitContext value={init}>
      <NotificationProvider>
        <Reader />
        <NotificationBell />
      </NotificationProvider>
    </AccountInitContext>,
  );
};
const bell = () => page.getByRole("button", { name: /^Notifications/ });

beforeEach(() => {
  window.api = createMobileApi();
  localStorage.clear();
  localStorage.setItem("quillaby_notification_welcome_version", "true");
  vi.spyOn(window, "fetch").mockResolvedValue(new Response("<html>"));
});

test("a notice of the service comes once; removed, it stays away", async () => {
  const { unmount } = await show([server(1), server(2)]);
  await vi.waitFor(() => expect(storedIds()).toEqual(["server_1", "server_2"]));
  notices.removeNotification("server_1");
  await unmount();
  await show([server(3), server(1), server(2)]);
  await vi.waitFor(() => expect(storedIds()).toEqual(["server_3", "server_2"]));
});

test("the bell says hello once on a device, in its reader's language", async () => {
  localStorage.removeItem("quillaby_notification_welcome_version");
  const { unmount } = await show([], "it");
  await vi.waitFor(() => expect(localStorage.getItem(LIST)).toContain("Nuovo sistema di notifiche!"));
  notices.clearAll();
  await unmount();
  await show([], "it");
  expect(stored()).toEqual([]);
});

test("a long notice is unfolded before it is followed", async () => {
  const heard = vi.fn();
  const stop = onNamedEvent("open-wishlist", heard);
  await show([server(1, { message: "x".repeat(81), action_event: "open-wishlist" })]);
  await bell().click();
  const notice = page.getByRole("button", { name: "Notice 1" });
  await notice.click();
  expect(stored()).toMatchObject([{ read: true }]);
  expect(heard).not.toHaveBeenCalled();
  await notice.click();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledOnce());
  await expect.element(notice).not.toBeInTheDocument();
  stop();
});

test("two windows, a full device and a broken value cost no notice", async () => {
  localStorage.setItem(LIST, '{"not":"a list"}');
  await show();
  const add = (title: string) => notices.addNotification({ type: "info", title, message: "" });
  const titles = () => notices.notifications.map(({ title }) => title);
  add("first");
  // Another window writes, and its event hasn't come yet.
  const other = { id: "other", type: "info", title: "other", message: "", createdAt: now, read: true };
  localStorage.setItem(LIST, JSON.stringify([other, ...stored()]));
  add("second");
  await vi.waitFor(() => expect(titles()).toEqual(["second", "other", "first"]));

  vi.spyOn(console, "error").mockReturnValue();
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  add("third");
  add("fourth");
  await vi.waitFor(() => expect(titles()).toEqual(["fourth", "third", "second", "other", "first"]));
  full.mockRestore();
  notices.markAllAsRead();
  await vi.waitFor(() => expect(stored().map(({ read }) => read)).toEqual(Array(5).fill(true)));
});
