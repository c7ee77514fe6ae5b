import { endSession, readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import type { AvatarUnlock } from "#/bridge/contract/account";
import { errorName } from "#/lib/errorMessage";
import { sendWindowEvent } from "#/lib/events";
import { createStore, type Store } from "#/lib/store";
import { requestBackend } from "#/platform/backend";
import { effectivePrice, hasDeal, ownedItems, type ShopCatalogue, type ShopItem } from "./shopItems";
import type { ShopTexts } from "./texts";

export interface ShopMessage {
  type: "success" | "error";
  text: keyof Omit<ShopTexts, "earnTips">;
}

export interface ShopState {
  balance: number;
  items: readonly ShopItem[];
  dealsRotateAt: number | undefined;
  /** Whatever is owned, by `itemId`. */
  owned: readonly string[];
  isLoading: boolean;
  error: "loginRequired" | "errorLoading" | undefined;
  /** The `itemId` whose detail is open. */
  selected: string | undefined;
  /** The `id` of what is being bought. */
  buying: ShopItem["id"] | undefined;
  message: ShopMessage | undefined;
}

type HasAchievement = (id: string) => boolean;

interface PurchaseAnswer {
  success?: boolean;
  newBalance?: number;
  error?: string;
}

const MESSAGE_MS = 3000;
const REFUSALS: Record<string, ShopMessage["text"]> = {
  insufficient_funds: "insufficientFunds",
  already_purchased: "owned",
};

/** Asks on behalf of whoever is signed in. A session that the service refuses is over. */
async function ask<T>(method: "GET" | "POST", path: string, body?: unknown) {
  const token = readUserSession()?.token;
  if (!token) throw new Error("Signed out");
  const answer = await requestBackend<T>(method, path, { token, body });
  if (answer.status === 401) {
    void endSession(token);
    throw new Error("Session expired (status 401)");
  }
  return answer;
}

/** One thing without a name or a price would close the whole shop. */
const isForSale = (item: Partial<ShopItem> | null) =>
  typeof item?.itemId === "string" && typeof item.name === "string" && typeof item.price === "number";

async function fetchCatalogue(): Promise<ShopCatalogue> {
  const { ok, body } = await ask<ShopCatalogue>("GET", "/shop/items");
  if (!ok) throw new Error("Failed to load shop");
  if (body?.success !== true || typeof body.balance !== "number") {
    throw new Error(body?.error ?? "Unknown error");
  }
  const { items, purchases } = body;
  return {
    ...body,
    items: Array.isArray(items) ? items.filter(isForSale) : [],
    purchases: Array.isArray(purchases) ? purchases : [],
  };
}

async function localUnlocks(): Promise<AvatarUnlock[]> {
  try {
    const answer = await api().avatar.getUnlockedItems();
    return answer.success ? answer.items : [];
  } catch (error) {
    console.error("[Shop] Error loading local unlocked items:", errorName(error));
    return [];
  }
}

/** What the shop knows and does. It lives as long as its dialog, also while that is closed. */
export function createShop() {
  const store: Store<ShopState> = createStore<ShopState>({
    balance: 0,
    items: [],
    dealsRotateAt: undefined,
    owned: [],
    isLoading: true,
    error: undefined,
    selected: undefined,
    buying: undefined,
    message: undefined,
  });

  let messageTimer: ReturnType<typeof setTimeout> | undefined;
  const say = (type: ShopMessage["type"], text: ShopMessage["text"]) => {
    clearTimeout(messageTimer);
    store.set({ message: { type, text } });
    messageTimer = setTimeout(() => store.set({ message: undefined }), MESSAGE_MS);
  };

  /** Counts readings and purchases: an answer that another has overtaken says nothing any more. */
  let latest = 0;
  const read = async (hasAchievement: HasAchievement): Promise<ShopCatalogue> => {
    const mine = ++latest;
    const catalogue = await fetchCatalogue();
    const unlocks = await localUnlocks();
    if (mine === latest) {
      const { balance, items, dealsRotateAt } = catalogue;
      store.set({ balance, items, dealsRotateAt, owned: ownedItems(catalogue, unlocks, hasAchievement) });
    }
    return catalogue;
  };

  let loads = 0;
  async function loadShop(hasAchievement: HasAchievement): Promise<void> {
    const mine = ++loads;
    store.set({ isLoading: true, error: undefined });
    let error: ShopState["error"];
    try {
      await read(hasAchievement);
    } catch (reason) {
      error = readUserSession() ? "errorLoading" : "loginRequired";
      if (error === "errorLoading") console.error("[Shop] Error loading:", reason);
    }
    if (mine === loads) store.set({ isLoading: false, error });
  }

  /**
   * The deals may have changed since the catalogue came: is the item still to be had for what its buyer saw? A
   * clock that is behind doesn't tell when a deal ends.
   */
  async function isStillOffered(item: ShopItem, hasAchievement: HasAchievement): Promise<boolean> {
    const { dealsRotateAt } = store.get();
    if (!hasDeal(item) && (dealsRotateAt === undefined || Date.now() < dealsRotateAt)) return true;
    const { items, purchases } = await read(hasAchievement);
    const current = items.find(({ itemId }) => itemId === item.itemId);
    if (purchases.includes(item.itemId)) say("error", "owned");
    else if (!current) say("error", "purchaseError");
    else if (effectivePrice(current) !== effectivePrice(item)) say("error", "priceChanged");
    else return true;
    return false;
  }

  /** Without an answer the account's purchases tell what has become of it. */
  async function order({ itemId }: ShopItem, hasAchievement: HasAchievement): Promise<PurchaseAnswer> {
    let reason: unknown;
    try {
      const { body } = await ask<PurchaseAnswer>("POST", "/shop/purchase", { itemId });
      if (body) return body;
      reason = new Error("The answer can't be read");
    } catch (error) {
      reason = error;
    }
    const { purchases, balance } = await read(hasAchievement);
    if (purchases.includes(itemId)) return { success: true, newBalance: balance };
    throw reason;
  }

  async function keep({ itemId, itemType }: ShopItem): Promise<void> {
    try {
      const unlock = { item_type: itemType, item_id: itemId, reason: "shop_purchase" };
      await api().avatar.grantItems([unlock]);
    } catch (error) {
      // The avatar's builder asks the account, too.
      console.warn("[Shop] Failed to cache purchase locally:", errorName(error));
    }
    sendWindowEvent("shop:itemPurchased", { itemId, itemType });
  }

  async function buy(item: ShopItem, hasAchievement: HasAchievement): Promise<boolean> {
    if (!(await isStillOffered(item, hasAchievement))) return false;
    const answer = await order(item, hasAchievement);
    if (!answer.success) {
      say("error", REFUSALS[answer.error ?? ""] ?? "purchaseError");
      // Another device of the account has been here: what is shown isn't true any more.
      await read(hasAchievement).catch(() => undefined);
      return false;
    }
    latest++;
    const { balance, owned, selected } = store.get();
    store.set({
      balance: answer.newBalance ?? balance - effectivePrice(item),
      owned: [...new Set([...owned, item.itemId])],
      selected: selected === item.itemId ? undefined : selected,
    });
    say("success", "purchaseSuccess");
    await keep(item);
    return true;
  }

  /** Answers whether it was bought. One at a time, so a double click buys once. */
  async function purchaseShopItem(item: ShopItem, hasAchievement: HasAchievement): Promise<boolean> {
    const { balance, buying, owned } = store.get();
    if (buying !== undefined || owned.includes(item.itemId)) return false;
    if (balance < effectivePrice(item)) {
      say("error", "insufficientFunds");
      return false;
    }
    store.set({ buying: item.id, message: undefined });
    try {
      return await buy(item, hasAchievement);
    } catch (error) {
      if (readUserSession()) {
        console.error("[Shop] Purchase error:", error);
        say("error", "purchaseError");
      } else store.set({ error: "loginRequired", selected: undefined });
      return false;
    } finally {
      store.set({ buying: undefined });
    }
  }

  const select = (selected: string | undefined) => store.set({ selected });

  return { store, loadShop, purchaseShopItem, select };
}
