/*
 * Shows one shop item in a dialog, with the balance, the price and what would be left, and offers
 * to buy it. It keeps no state of its own: the caller says whether the item is owned and whether a
 * purchase is running, and has to act when onBuy or onClose is called. An owned item gets a badge
 * in place of the buy button, whatever the balance.
 */
import { Check, Lock, ShoppingBag } from "lucide-react";
import { motion, MotionConfig } from "motion/react";
import type { ReactNode } from "react";
import { AvatarRenderer } from "#/avatar/drawing/AvatarRenderer";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import { Spinner } from "#/ui/Spinner";
import { QuilletAmount } from "./QuilletAmount";
import { effectivePrice, itemName, previewAvatarConfig, type ShopItem } from "./shopItems";
import type { ShopTexts } from "./texts";

interface ItemDetailProps {
  item: ShopItem;
  owned: boolean;
  balance: number;
  /**
   * While true, the button is disabled and shows a spinner, so a second click can't call onBuy
   * again.
   */
  isBuying: boolean;
  onBuy: () => void;
  onClose: () => void;
  t: ShopTexts;
}

/** One thing from close by, what it costs, and what is left afterwards. */
export function ItemDetail({ item, owned, balance, isBuying, onBuy, onClose, t }: ItemDetailProps) {
  const { lang } = useLanguage();
  const price = effectivePrice(item);
  // An exact match is enough: 100 for a price of 100 leaves 0 and can be bought. With 80 the last
  // row shows -20 in the "shop-bad" look, and the button is locked and says why.
  const canAfford = balance >= price;
  // MotionConfig takes up the system setting for reduced motion, under which the item appears
  // without growing and turning.
  return (
    <Dialog
      label={itemName(lang, item)}
      onClose={onClose}
      layer={LAYERS.confirm}
      className="text-center"
      backdropClassName="bg-overlay"
    >
      <MotionConfig reducedMotion="user">
        <motion.div
          className="flex justify-center overflow-clip"
          initial={{ scale: 0.8, rotate: -10 }}
          animate={{ scale: 1, rotate: 0 }}
          transition={{ type: "spring", stiffness: 200 }}
        >
          <AvatarRenderer config={previewAvatarConfig(item.itemType, item.itemId)} size={192} animate />
        </motion.div>
      </MotionConfig>
      <h2 className="mt-3 hyphens-auto wrap-anywhere">{itemName(lang, item)}</h2>
      {item.description && <p className="mt-1 text-label text-text-secondary">{item.description}</p>}
      <dl className="mt-4 rounded-control bg-field px-4 py-2 text-label">
        <Row name={t.yourBalance}>
          <QuilletAmount amount={balance} />
        </Row>
        <Row name={t.price}>
          <QuilletAmount amount={price} />
        </Row>
        <Row name={t.afterPurchase} className="border-t border-line">
          <QuilletAmount amount={balance - price} className={canAfford ? "shop-good" : "shop-bad"} />
        </Row>
      </dl>
      <div className="mt-5 flex flex-wrap-reverse gap-2.5 *:grow">
        <Button look="quiet" onClick={onClose}>
          {t.cancel}
        </Button>
        {owned ? (
          <span className="inline-flex min-h-11 items-center justify-center gap-2 rounded-control border border-success px-5 font-semibold shop-good">
            <Check aria-hidden="true" className="size-5" />
            {t.owned}
          </span>
        ) : (
          <Button
            className="min-w-0 shrink!"
            disabled={!canAfford || isBuying}
            aria-busy={isBuying}
            onClick={onBuy}
          >
            {isBuying ? (
              <Spinner className="size-5 border-2 border-current border-t-transparent" />
            ) : canAfford ? (
              <ShoppingBag aria-hidden="true" className="size-5" />
            ) : (
              <Lock aria-hidden="true" className="size-5" />
            )}
            {canAfford ? t.confirmPurchase : t.insufficientFunds}
          </Button>
        )}
      </div>
    </Dialog>
  );
}

/**
 * Belongs inside a dl: a div may group a dt with its dd there, which lets each pair be laid out
 * and bordered as one line.
 */
const Row = ({ name, className, children }: { name: string; className?: string; children: ReactNode }) => (
  <div className={classNames("flex items-center justify-between gap-3 py-2", className)}>
    <dt className="text-left text-text-secondary">{name}</dt>
    <dd>{children}</dd>
  </div>
);
