import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import type { createSandbox } from "./game";
import { ANT_TEXTS } from "./texts";
import { BATCH_PRICE, canBuyAnts } from "./world";

/** They change up to 30 times a second, so nothing else is drawn with them. */
export function Counters({ game }: { game: ReturnType<typeof createSandbox> }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, ANT_TEXTS);
  const { ants, food, enemies, kills, level } = useStore(game.counters);
  const canBuy = canBuyAnts({ foodCollected: food, ants });
  return (
    <>
      <div className="flex flex-wrap justify-end gap-x-3 max-sm:order-last max-sm:w-full max-sm:justify-center text-label font-semibold tabular-nums">
        <Counter icon="🐜" label={t("games.antSim.ants")} value={ants} />
        <Counter icon="🍎" label={t("games.antSim.food")} value={food} />
        {enemies > 0 && <Counter icon="💀" label={texts.enemies} value={enemies} />}
        <Counter icon="⚔️" label={texts.kills} value={kills} />
        <Counter icon="⭐" label={texts.level} value={`Lv.${level}`} />
      </div>
      <button
        type="button"
        title={t("games.antSim.spawnAnts")}
        aria-disabled={!canBuy}
        onClick={game.buyAnts}
        className="min-h-11 shrink-0 rounded-control border border-line px-3 text-label font-semibold tabular-nums transition max-[359px]:px-1 not-aria-disabled:bg-accent not-aria-disabled:text-on-accent aria-disabled:cursor-not-allowed aria-disabled:text-text-tertiary"
      >
        <span className="font-emoji">🐜</span>+20 ({Math.floor(food / BATCH_PRICE)}×)
      </button>
    </>
  );
}

const Counter = ({ icon, label, value }: { icon: string; label: string; value: number | string }) => (
  <span title={label} className="whitespace-nowrap">
    <span aria-hidden="true" className="font-emoji">
      {icon}
    </span>{" "}
    <span className="sr-only">{label}: </span>
    {value}
  </span>
);
