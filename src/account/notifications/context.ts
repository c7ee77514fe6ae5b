import type { NotificationAction } from "#/bridge/contract/services";
import { createRequiredContext } from "#/lib/createRequiredContext";

export interface AppNotification {
  id: string;
  /** Selects the icon: "info", "achievement", "update" … */
  type: string;
  title: string;
  message: string;
  createdAt: string;
  read: boolean;
  action?: NotificationAction & { label?: string };
}

export interface NotificationsValue {
  notifications: AppNotification[];
  unreadCount: number;
  addNotification: (notice: Pick<AppNotification, "type" | "title" | "message" | "action">) => void;
  markAsRead: (id: string) => void;
  markAllAsRead: () => void;
  removeNotification: (id: string) => void;
  clearAll: () => void;
}

export const [NotificationContext, useNotifications] = createRequiredContext<NotificationsValue>(
  "useNotifications must be used within NotificationProvider",
);
