/*
 * Collects the avatar items that are unlocked, from the device's list and from the account's shop
 * purchases. Purchases that the device lacks are added to the result and then granted to the
 * device. The hook loads this on mount and again after each purchase event.
 */
import { useCallback, useEffect, useState } from "react";
import { readUserSession } from "#/account/session";
import { api } from "#/bridge/api";
import type { AvatarUnlock } from "#/bridge/contract/account";
import { useWindowEvent } from "#/lib/events";
import { requestBackend } from "#/platform/backend";

export type UnlockedItem = Pick<AvatarUnlock, "item_type" | "item_id">;

interface ShopAnswer {
  success?: boolean;
  items?: { itemId: string; itemType: string }[];
  purchases?: string[];
}

/**
 * Type and id must both match, as the same id under another type is another item.
 */
const holds = (items: readonly UnlockedItem[], { item_type, item_id }: UnlockedItem) =>
  items.some((item) => item.item_type === item_type && item.item_id === item_id);

/** What the account has bought on another device and this one doesn't know yet. */
async function boughtElsewhere(token: string, known: readonly UnlockedItem[]): Promise<UnlockedItem[]> {
  const { ok, body } = await requestBackend<ShopAnswer>("GET", "/shop/items", { token });
  const { success, items = [], purchases } = body ?? {};
  if (!ok || success !== true || !purchases) return [];
  const bought: UnlockedItem[] = [];
  for (const id of purchases) {
    // A purchase that the shop no longer lists has no type to go by and is skipped.
    const item = items.find(({ itemId }) => itemId === id);
    const unlock = item && { item_type: item.itemType, item_id: item.itemId };
    // Checking `bought` as well keeps an id that appears twice in `purchases` from being granted
    // twice.
    if (unlock && !holds([...known, ...bought], unlock)) bought.push(unlock);
  }
  return bought;
}

/** Everything that this device and the account have unlocked. Throws only when the device's own list can't be read. */
export async function loadUnlockedItems(): Promise<UnlockedItem[]> {
  // Stands outside the `try` so that a rejection reaches the caller; an answer without success
  // merely counts as an empty list.
  const answer = await api().avatar.getUnlockedItems();
  const items: UnlockedItem[] = answer.success ? [...answer.items] : [];
  try {
    const token = readUserSession()?.token;
    const bought = token ? await boughtElsewhere(token, items) : [];
    // Comes before the granting, so that a failed grant still leaves the purchases in this result.
    items.push(...bought);
    if (bought.length > 0) {
      await api().avatar.grantItems(bought.map((item) => ({ ...item, reason: "shop_purchase" })));
    }
  } catch {
    // Without the shop the device's own list serves.
  }
  return items;
}

export function useUnlockedItems(): { items: readonly UnlockedItem[]; reload: () => void } {
  const [items, setItems] = useState<readonly UnlockedItem[]>([]);
  // Keeps its identity between renders; otherwise the effect below would load again after each
  // one. When loading fails, the previous items stay.
  const reload = useCallback(() => {
    loadUnlockedItems().then(setItems, (error: unknown) =>
      console.error("Failed to load unlocked avatar items:", error),
    );
  }, []);
  useEffect(reload, [reload]);
  useWindowEvent("shop:itemPurchased", reload);
  return { items, reload };
}
