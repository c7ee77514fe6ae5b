import { type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { noteText, readStoredText } from "#/lib/storage";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { APP_VERSION } from "#/lib/version";
import { requestBackend } from "#/platform/backend";
import { type ServerNotification, useAccountInit } from "../init/context";
import { type AppNotification, NotificationContext, type NotificationsValue } from "./context";
import { createNoticeList } from "./noticeList";
import { NOTIFICATION_WELCOME_TEXTS } from "./noticeTexts";

const WELCOMED_KEY = "quillaby_notification_welcome_version";
/** The start-up batch may bring the notices; after this long they are asked for. */
const OWN_FETCH_AFTER_MS = 1500;
const FETCH_EVERY_MS = 30 * 60_000;

const stamp = () => ({ createdAt: new Date().toISOString(), read: false });

const freshId = () =>
  `notif_${Date.now()}_${Array.from({ length: 9 }, () => Math.floor(Math.random() * 36).toString(36)).join("")}`;

/** A host shows it elsewhere, too, as its own settings say. Nothing here depends on it. */
async function tellHost(tell: () => Promise<unknown> | undefined): Promise<void> {
  try {
    await tell();
  } catch {
    // It is in the list all the same.
  }
}

/** Keeps the notices of the journal and of its makers, from unlock to lock. */
export function NotificationProvider({ children }: { children: ReactNode }) {
  const [list] = useState(createNoticeList);
  const { notices } = useStore(list.store);
  const unreadCount = notices.filter(({ read }) => !read).length;

  useEffect(() => list.followOtherWindows(), [list]);
  useEffect(() => {
    void tellHost(() => api().tray.updateUnreadCount(unreadCount));
  }, [unreadCount]);
  useWelcome(list.addOnce);
  useServerNotices(list.mergeServerNotices);

  const actions = useMemo((): Omit<NotificationsValue, "notifications" | "unreadCount"> => {
    const { change } = list;
    const readIf = (isMeant: (notice: AppNotification) => boolean) =>
      change((all) => all.map((notice) => (isMeant(notice) ? { ...notice, read: true } : notice)));
    return {
      addNotification: ({ type, title, message, action }) => {
        const notice = { id: freshId(), type, title, message, ...stamp(), ...(action ? { action } : {}) };
        change((all) => [notice, ...all]);
        void tellHost(() => api().desktopNotifications?.showEvent?.(type, title, message, action));
      },
      markAsRead: (id) => readIf((notice) => notice.id === id),
      markAllAsRead: () => readIf(() => true),
      removeNotification: (id) => change((all) => all.filter((notice) => notice.id !== id)),
      clearAll: () => change(() => []),
    };
  }, [list]);

  const value = useMemo(
    () => ({ notifications: notices, unreadCount, ...actions }),
    [notices, unreadCount, actions],
  );
  return <NotificationContext value={value}>{children}</NotificationContext>;
}

/** Says once on each device what the bell is for. */
function useWelcome(addOnce: (notice: AppNotification) => void): void {
  const { lang } = useLanguage();
  useEffect(() => {
    if (readStoredText(WELCOMED_KEY) !== null) return;
    const texts = pick(lang, NOTIFICATION_WELCOME_TEXTS);
    addOnce({ id: "welcome_notification_system", type: "info", ...texts, ...stamp() });
    noteText(WELCOMED_KEY, "true");
  }, [lang, addOnce]);
}

function useServerNotices(merge: (notices: readonly ServerNotification[]) => void): void {
  const { data, isInitialized } = useAccountInit();
  const isBatchMerged = useRef(false);
  useEffect(() => {
    if (isBatchMerged.current || !isInitialized || !Array.isArray(data?.notifications)) return;
    isBatchMerged.current = true;
    merge(data.notifications);
  }, [data, isInitialized, merge]);

  const [fetchNotices] = useState(() => async () => {
    try {
      const path = `/notifications?version=${encodeURIComponent(APP_VERSION)}`;
      const { body } = await requestBackend<{ success?: boolean; notifications?: ServerNotification[] }>(
        "GET",
        path,
      );
      if (body?.success === true && Array.isArray(body.notifications)) merge(body.notifications);
    } catch (error) {
      console.warn("[Notifications] Failed to fetch:", errorName(error));
    }
  });
  useInterval(() => void fetchNotices(), FETCH_EVERY_MS);
  useEffect(() => {
    const timer = setTimeout(() => {
      if (!isBatchMerged.current) void fetchNotices();
    }, OWN_FETCH_AFTER_MS);
    const onFocus = () => void fetchNotices();
    const onVisibility = () => {
      if (!document.hidden) void fetchNotices();
    };
    window.addEventListener("focus", onFocus);
    document.addEventListener("visibilitychange", onVisibility);
    return () => {
      clearTimeout(timer);
      window.removeEventListener("focus", onFocus);
      document.removeEventListener("visibilitychange", onVisibility);
    };
  }, [fetchNotices]);
}
