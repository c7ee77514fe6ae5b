import { errorName } from "#/lib/errorMessage";
import { readStoredJson, writeStoredJson } from "#/lib/storage";
import { askBackend } from "./askBackend";
import type { AvatarBridge, AvatarUnlock, GrantRequest, GrantResult } from "./contract/account";
import { getOrCreateDeviceHash } from "./deviceHash";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";
import { userAccount } from "./userAccount";

/** The riddles' rewards need no further reason. */
const GRANT_ALWAYS_ALLOWED = new Set(["snowFox", "pixelBat"]);

function readUnlocks(): AvatarUnlock[] {
  const stored = readStoredJson<unknown>(MOBILE_STORAGE_KEYS.avatarUnlocks, []);
  return Array.isArray(stored) ? (stored as (AvatarUnlock | null)[]).filter((unlock) => unlock !== null) : [];
}

const isSame = (a: Partial<AvatarUnlock>, b: Partial<AvatarUnlock>) =>
  a.item_type === b.item_type && a.item_id === b.item_id;

/** Adds what isn't unlocked yet. */
function keepUnlocks(items: AvatarUnlock[]): void {
  const unlocks = readUnlocks();
  for (const item of items) if (!unlocks.some((unlock) => isSame(unlock, item))) unlocks.push(item);
  writeStoredJson(MOBILE_STORAGE_KEYS.avatarUnlocks, unlocks);
}

/** Tells the account, if there is one; an unlock on this device stands whatever it answers. */
function pushToAccount(items: AvatarUnlock[]): void {
  if (items.length === 0) return;
  userAccount
    .syncAvatarUnlocks(items)
    .catch((error: unknown) => console.warn("[Avatar] Account unlock push failed:", errorName(error)));
}

function isAllowed({ item_type, item_id }: GrantRequest, reason: string): boolean {
  if (!item_type || !item_id) return false;
  if (reason === "shop_purchase" || reason === "account_sync") return true;
  if (reason.startsWith("Season ") && reason.includes(" Tier ")) return true;
  return item_type === "accessory" && GRANT_ALWAYS_ALLOWED.has(item_id);
}

function judge(item: GrantRequest): GrantResult {
  const { item_type, item_id, reason = "local_reward" } = item;
  const granted = isAllowed(item, reason);
  return {
    item_type: item_type || "unknown",
    item_id: item_id || "unknown",
    granted,
    reason,
    ...(granted ? {} : { skippedReason: "not_allowed" }),
  };
}

export const avatar: AvatarBridge = {
  redeemCode: async (code, userId) => {
    const asked = await askBackend("POST", "/redeem-avatar-code", {
      headers: { "X-Hardware-Hash": getOrCreateDeviceHash() },
      body: { code, user_id: userId },
      refused: "Request failed",
      logAs: "[Avatar] Code redemption error:",
    });
    if (!asked.success) return asked;
    const { success, item_type, item_id } = asked.data;
    if (success === true && typeof item_type === "string" && typeof item_id === "string") {
      const unlock = { item_type, item_id, unlocked_at: new Date().toISOString() };
      const isNew = !readUnlocks().some((known) => isSame(known, unlock));
      keepUnlocks([unlock]);
      if (isNew) pushToAccount([unlock]);
    }
    return { success: true, data: asked.data };
  },

  getUnlockedItems: async () => ({ success: true, items: readUnlocks() }),

  grantItems: async (items) => {
    if (!Array.isArray(items)) return { success: false, error: "Invalid payload" };
    const results = items.map(judge);
    const unlocked_at = new Date().toISOString();
    const granted = results
      .filter((result) => result.granted)
      .map(({ item_type, item_id, reason }) => ({ item_type, item_id, reason, unlocked_at }));
    keepUnlocks(granted.map(({ item_type, item_id }) => ({ item_type, item_id, unlocked_at })));
    pushToAccount(granted.filter(({ reason }) => reason !== "account_sync"));
    return { success: true, results };
  },
};
