import { readBoardPlace } from "#/account/boardAccount";
import { renewSession, readUserSession, type UserSession } from "#/account/session";
import { api } from "#/bridge/api";
import { errorName, messageOr } from "#/lib/errorMessage";
import { createStore } from "#/lib/store";
import { requestBackend } from "#/platform/backend";
import type { AccountInitData, AccountInitValue } from "./context";

const DAY_MS = 86_400_000;
const RENEWED_BEFORE_DAYS = 7;

type InitState = Omit<AccountInitValue, "refresh">;

declare global {
  interface Window {
    /** Published by some desktop hosts. */
    appVersion?: string;
  }
}

/** In its last week a session is renewed, so that whoever writes regularly stays signed in. */
async function renewWhenDue({ token, expires_at }: UserSession): Promise<void> {
  if (!expires_at) return;
  const days = (new Date(expires_at).getTime() - Date.now()) / DAY_MS;
  if (!(days > 0 && days < RENEWED_BEFORE_DAYS)) return;
  try {
    const { ok, body } = await requestBackend<{ success?: boolean; token?: string; expires_at?: string }>(
      "POST",
      "/account/renew-session",
      { body: { token } },
    );
    if (!ok || body?.success !== true || !body.token) throw new Error("No new session was given");
    await renewSession(token, { token: body.token, expires_at: body.expires_at });
    console.info("[AccountInit] Session renewed successfully");
  } catch (error) {
    console.warn("[AccountInit] Session renewal failed:", errorName(error));
  }
}

async function readDevice(): Promise<string | undefined> {
  try {
    return await api().leaderboard.getDeviceHash();
  } catch (error) {
    console.warn("[AccountInit] Could not get device hash:", errorName(error));
    return undefined;
  }
}

type InitAnswer = Partial<AccountInitData> & { success?: boolean; error?: string };

const idOf = (session: UserSession | null) => session?.user?.id;

/** One request for what several views want to know of the signed-in account. */
export function createAccountInit() {
  const store = createStore<InitState>({ data: null, isLoading: false, isInitialized: false, error: null });

  async function fetchData(): Promise<void> {
    const session = readUserSession();
    if (!session) {
      console.info("[AccountInit] No session found, skipping init");
      return;
    }
    await renewWhenDue(session);
    const device_hash = await readDevice();
    if (!device_hash) {
      console.info("[AccountInit] No device hash, skipping init");
      return;
    }
    const leaderboard_id = (await readBoardPlace())?.userId ?? "";
    store.set({ isLoading: true, error: null });
    console.info("[AccountInit] Fetching batched init data...");
    const { body } = await requestBackend<InitAnswer>("POST", "/account/init", {
      body: { token: session.token, device_hash, version: window.appVersion ?? "", leaderboard_id },
    });
    if (!body) throw new Error("The answer can't be read");
    if (body.success !== true) {
      console.warn("[AccountInit] Init failed:", body.error);
      store.set({ error: body.error || "Init failed" });
      return;
    }
    // Somebody else may have signed in meanwhile, or nobody is signed in any more.
    if (idOf(readUserSession()) !== idOf(session)) return;
    const { featureFlags, wishlistRewards, quilletsBalance } = body;
    const notifications = Array.isArray(body.notifications) ? body.notifications : [];
    store.set({ data: { notifications, featureFlags, wishlistRewards, quilletsBalance } });
    console.info("[AccountInit] ✅ Init data received:", {
      notifications: notifications.length,
      featureFlags,
      wishlistRewards,
      quilletsBalance,
    });
  }

  async function refresh(): Promise<void> {
    try {
      await fetchData();
    } catch (error) {
      console.error("[AccountInit] Error:", errorName(error));
      store.set({ error: messageOr(error, "Unknown error") });
    } finally {
      store.set({ isLoading: false, isInitialized: true });
    }
  }

  return { store, refresh };
}
