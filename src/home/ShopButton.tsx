import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { ShopIcon } from "#/seasons/shop/ShopIcon";
import { classNames } from "#/ui/classNames";
import "./home.css";

const TITLES = { de: "Shop", en: "Shop", es: "Tienda", fr: "Boutique", it: "Negozio" };

/** Opens the shop; it waves when something has come in to be spent. */
export function ShopButton({ isCalling, onClick }: { isCalling: boolean; onClick: () => void }) {
  const title = pick(useLanguage().lang, TITLES);
  return (
    <button
      type="button"
      title={title}
      aria-label={title}
      aria-haspopup="dialog"
      onClick={onClick}
      className="relative grid size-11 place-items-center rounded-full text-text-secondary transition-colors duration-150 hover:bg-accent-muted hover:text-text-primary"
    >
      <ShopIcon className={classNames("size-5", isCalling && "shop-calls")} />
      {isCalling && <span className="absolute top-2 right-2 size-2 animate-pulse rounded-full bg-pink-500" />}
    </button>
  );
}
