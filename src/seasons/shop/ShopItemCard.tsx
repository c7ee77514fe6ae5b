import { Check, Lock, Star } from "lucide-react";
import { AvatarRenderer } from "#/avatar/drawing/AvatarRenderer";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { QuilletAmount } from "./QuilletAmount";
import { effectivePrice, hasDeal, itemName, previewAvatarConfig, type ShopItem } from "./shopItems";
import type { ShopTexts } from "./texts";
import "./shop.css";

interface ShopItemCardProps {
  item: ShopItem;
  owned: boolean;
  canAfford: boolean;
  onSelect: () => void;
  t: ShopTexts;
}

/** One thing on its shelf. A press shows it from close by. */
export function ShopItemCard({ item, owned, canAfford, onSelect, t }: ShopItemCardProps) {
  const { lang } = useLanguage();
  const isOutOfReach = !owned && !canAfford;
  return (
    <button
      type="button"
      onClick={onSelect}
      className={classNames(
        "shop-item relative flex min-w-0 flex-col rounded-control border bg-field p-3 text-left",
        owned ? "border-success" : "border-line hover:border-accent-text",
      )}
    >
      <span className={classNames("mx-auto block", isOutOfReach && "opacity-60")}>
        <AvatarRenderer config={previewAvatarConfig(item.itemType, item.itemId)} size={112} animate />
      </span>
      <strong className="mt-1 w-full text-label font-semibold wrap-anywhere hyphens-auto">
        {itemName(lang, item)}
      </strong>
      {item.description && (
        <span className="line-clamp-2 text-small text-text-secondary">{item.description}</span>
      )}
      <span className="mt-auto flex w-full flex-wrap items-center gap-x-1.5 pt-1 text-small">
        {owned ? (
          <span className="inline-flex items-center gap-1 font-semibold shop-good">
            <Check aria-hidden="true" className="size-4" />
            {t.owned}
          </span>
        ) : (
          <>
            <QuilletAmount amount={effectivePrice(item)} size="sm" />
            {hasDeal(item) && (
              <>
                <s className="text-text-tertiary">{item.price.toLocaleString()}</s>
                {item.dealPct !== undefined && (
                  <span className="rounded-full bg-danger-fill px-1.5 text-tiny font-semibold text-white">
                    −{item.dealPct}%
                  </span>
                )}
              </>
            )}
            <span aria-hidden="true" className="ml-auto text-text-tertiary max-[359px]:hidden">
              {canAfford ? "→" : <Lock className="size-3.5" />}
            </span>
          </>
        )}
      </span>
      {owned && (
        <span
          aria-hidden="true"
          className="absolute top-2 right-2 grid size-6 place-items-center rounded-full bg-success text-text-inverse"
        >
          <Check className="size-4" />
        </span>
      )}
      {item.isFeatured && !owned && (
        <span
          aria-hidden="true"
          className="absolute top-2 left-2 grid size-6 place-items-center rounded-full bg-warm text-slate-900"
        >
          <Star className="size-3.5 fill-current" />
        </span>
      )}
    </button>
  );
}
