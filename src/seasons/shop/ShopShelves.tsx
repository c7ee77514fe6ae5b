import { Sparkles } from "lucide-react";
import { type ReactNode, useState } from "react";
import { fill } from "#/lib/text";
import { Tabs } from "#/ui/Tabs";
import type { ShopState } from "./shop";
import { ShopItemCard } from "./ShopItemCard";
import { effectivePrice, hasDeal, type ShopItem } from "./shopItems";
import type { ShopTexts } from "./texts";

export type ShopFilter = "all" | "accessory" | "outfit";

const FEATURED_ITEMS = 4;

/** Hours are counted on over a day's end. */
export function timeUntil(end: number, now: number): string {
  const minutes = Math.floor(Math.max(0, end - now) / 60_000);
  return `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** Deals first, else in the shop's own order. */
export function shelfOf(
  items: readonly ShopItem[],
  filter: ShopFilter,
  hidden: readonly string[],
): ShopItem[] {
  const shown = items.filter(
    ({ itemType, itemId }) => (filter === "all" || itemType === filter) && !hidden.includes(itemId),
  );
  return [...shown.filter(hasDeal), ...shown.filter((item) => !hasDeal(item))];
}

interface ShopShelvesProps {
  shop: ShopState;
  filter: ShopFilter;
  onFilter: (filter: ShopFilter) => void;
  hidesOwned: boolean;
  onHideOwned: (hides: boolean) => void;
  onSelect: (itemId: string) => void;
  t: ShopTexts;
}

/** All that is to be had. */
export function ShopShelves({
  shop: { balance, items, owned, dealsRotateAt },
  filter,
  onFilter,
  hidesOwned,
  onHideOwned,
  onSelect,
  t,
}: ShopShelvesProps) {
  const [now] = useState(Date.now);
  const isOwned = ({ itemId }: ShopItem) => owned.includes(itemId);
  const featured = items.filter((item) => item.isFeatured && !isOwned(item)).slice(0, FEATURED_ITEMS);
  const hasDeals = items.some((item) => hasDeal(item) && !item.isPurchased);
  const draw = (item: ShopItem) => (
    <ShopItemCard
      key={item.id}
      item={item}
      owned={isOwned(item)}
      canAfford={balance >= effectivePrice(item)}
      onSelect={() => onSelect(item.itemId)}
      t={t}
    />
  );
  return (
    <>
      <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
        <div className="max-w-full overflow-x-auto rounded-full">
          <Tabs
            label={t.title}
            selected={filter}
            onSelect={onFilter}
            tabs={[
              { id: "all", name: t.all },
              { id: "accessory", name: t.accessories },
              { id: "outfit", name: t.outfits },
            ]}
          />
        </div>
        <label className="flex min-h-11 items-center gap-2 text-label">
          <input
            type="checkbox"
            className="size-5 shrink-0 accent-accent"
            checked={hidesOwned}
            onChange={(event) => onHideOwned(event.target.checked)}
          />
          {t.hideOwned}
        </label>
      </div>
      {dealsRotateAt !== undefined && hasDeals && (
        <p className="rounded-control bg-accent-muted px-4 py-2.5 text-label font-semibold">
          <span aria-hidden="true" className="font-emoji">
            🏷️
          </span>{" "}
          {fill(t.newDeals, { time: timeUntil(dealsRotateAt, now) })}
        </p>
      )}
      {filter === "all" && featured.length > 0 && (
        <section>
          <h3 className="mb-2 flex items-center gap-2 font-semibold">
            <Sparkles aria-hidden="true" className="size-5 text-warm" />
            {t.featured}
          </h3>
          <Grid>{featured.map(draw)}</Grid>
        </section>
      )}
      <Grid>{shelfOf(items, filter, hidesOwned ? owned : []).map(draw)}</Grid>
    </>
  );
}

const Grid = ({ children }: { children: ReactNode }) => (
  <div className="grid grid-cols-2 gap-2.5 md:grid-cols-3 md:gap-3 lg:grid-cols-4">{children}</div>
);
