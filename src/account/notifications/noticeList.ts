import { createStore } from "#/lib/store";
import { noteText, readStoredJson, writeStoredJson } from "#/lib/storage";
import type { ServerNotification } from "../init/context";
import type { AppNotification } from "./context";

const LIST_KEY = "quillaby_notifications_v1";
const SEEN_KEY = "quillaby_server_notifications_seen";

const textOf = (value: unknown): string => (typeof value === "string" ? value : "");

/** Stored lists and answers may hold anything: what is no notice is left out. */
function readNotice(value: unknown): AppNotification[] {
  if (typeof value !== "object" || value === null) return [];
  const { id, type, title, message, createdAt, read, action } = value as Partial<AppNotification>;
  if (typeof id !== "string" || (!textOf(title) && !textOf(message))) return [];
  const { route, event, label } = typeof action === "object" && action ? action : {};
  const parts = Object.entries({ route, event, label }).filter(([, part]) => textOf(part));
  return [
    {
      id,
      type: textOf(type) || "info",
      title: textOf(title),
      message: textOf(message),
      createdAt: textOf(createdAt),
      read: read === true,
      ...(parts.length > 0 ? { action: Object.fromEntries(parts) } : {}),
    },
  ];
}

const readList = (): AppNotification[] => {
  const stored = readStoredJson<unknown>(LIST_KEY, []);
  return Array.isArray(stored) ? stored.flatMap(readNotice) : [];
};

const readSeen = (): string[] => {
  const stored = readStoredJson<unknown>(SEEN_KEY, []);
  return Array.isArray(stored) ? stored.filter((id) => typeof id === "string") : [];
};

const fromServer = (notice: ServerNotification): AppNotification[] =>
  typeof notice !== "object" || !notice || notice.id === undefined
    ? []
    : readNotice({
        id: `server_${notice.id}`,
        type: notice.icon_type,
        title: notice.title,
        message: notice.message,
        createdAt: notice.created_at,
        read: false,
        action: { route: notice.action_route, event: notice.action_event },
      });

type Change = (notices: AppNotification[]) => AppNotification[];

/** The notices of this device, the newest first. All windows share them. */
export function createNoticeList() {
  const store = createStore<{ notices: AppNotification[] }>({ notices: readList() });
  /** A full device keeps the older list; then the one in memory counts. */
  let isStored = true;

  const change = (apply: Change) => {
    const before = isStored ? readList() : store.get().notices;
    const notices = apply(before);
    store.set({ notices });
    try {
      writeStoredJson(LIST_KEY, notices);
      isStored = true;
    } catch {
      isStored = false;
      console.warn("[Notifications] Failed to save");
    }
  };

  return {
    store,
    change,

    /** Puts a notice on top, unless it is there already. */
    addOnce: (notice: AppNotification) =>
      change((notices) => (notices.some(({ id }) => id === notice.id) ? notices : [notice, ...notices])),

    /** Takes each notice of the service once: what somebody has removed doesn't come back. */
    mergeServerNotices: (answer: readonly ServerNotification[]) => {
      const seen = new Set(readSeen());
      const fresh = answer.flatMap(fromServer).filter(({ id }) => !seen.has(id));
      if (fresh.length === 0) return;
      console.info("[Notifications] New from the server:", fresh.length);
      change((notices) => {
        const known = new Set(notices.map(({ id }) => id));
        return [...fresh.filter(({ id }) => !known.has(id)), ...notices];
      });
      noteText(SEEN_KEY, JSON.stringify([...seen, ...fresh.map(({ id }) => id)]));
    },

    /** Another window has changed the list. */
    followOtherWindows: () => {
      const listener = ({ key }: StorageEvent) => {
        if (key === LIST_KEY && isStored) store.set({ notices: readList() });
      };
      window.addEventListener("storage", listener);
      return () => window.removeEventListener("storage", listener);
    },
  };
}
