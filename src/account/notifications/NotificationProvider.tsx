import type { ReactNode } from "react";
import { NotificationContext, type NotificationsValue } from "./context";

const QUIET: NotificationsValue = {
  notifications: [],
  unreadCount: 0,
  addNotification: () => undefined,
  markAsRead: () => undefined,
  markAllAsRead: () => undefined,
  removeNotification: () => undefined,
  clearAll: () => undefined,
};

export function NotificationProvider({ children }: { children: ReactNode }) {
  return <NotificationContext value={QUIET}>{children}</NotificationContext>;
}
