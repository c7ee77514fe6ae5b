/*
 * Lists the upgrades with level, effect and price, and lets the player buy them with the black
 * colony's food. Levels and food come from the figures store, the price is worked out from the
 * levels on each render, and a purchase is given to the session as an order. Once the order has
 * changed the figures, the list shows the new level and the next price.
 */
import { X } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, fill, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import type { AntWarSession } from "./game";
import { ANT_WAR_UPGRADES, UPGRADE_IDS } from "./tables";
import { ANT_WAR_TEXTS } from "./texts";
import { buyAntWarUpgrade, upgradePrice } from "./upgrades";

export function UpgradesPanel({ game }: { game: AntWarSession }) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, ANT_WAR_TEXTS);
  const { blackFood, upgradeLevels, killedAnts, killedEnemies } = useStore(game.figures);
  return (
    <section className="absolute top-2 left-2 z-10 flex max-h-[calc(100%-1rem)] w-72 max-w-[calc(100%-1rem)] flex-col gap-2 overflow-y-auto rounded-control border border-line bg-neutral-950/95 p-3 text-small text-white">
      <header className="flex items-center justify-between">
        <h3 className="text-label!">🏗️ {texts.upgrades}</h3>
        <button
          type="button"
          aria-label={t("general.close")}
          onClick={() => game.screen.set({ areUpgradesShown: false })}
          className="-m-2 flex size-11 items-center justify-center rounded-control hover:bg-white/10"
        >
          <X aria-hidden="true" className="size-4" />
        </button>
      </header>
      <p className="tabular-nums">
        🍎 {texts.food}
        {colon(lang)} {blackFood}
      </p>
      {UPGRADE_IDS.map((id) => {
        // Undefined means that there is no further level to buy; the button then shows MAX and is
        // disabled.
        const price = upgradePrice(upgradeLevels, id);
        const { name, effect } = texts.upgrade[id];
        // Food equal to the price is enough: at a price of 50 the button opens at 50 and is closed
        // at 49. An upgrade without an entry in upgradeLevels counts as level 0. The order
        // receives the war itself, so buying works on its present state rather than on the figures
        // drawn here.
        return (
          <div key={id} className="flex items-center gap-2 rounded-small bg-white/10 p-2">
            <p className="min-w-0 grow">
              <b>{name}</b>{" "}
              <span className="whitespace-nowrap text-white/75">
                Lv.{upgradeLevels[id] ?? 0}/{ANT_WAR_UPGRADES[id].maxLevel}
              </span>
              <br />
              {effect}
            </p>
            <Button
              look="main"
              disabled={price === undefined || blackFood < price}
              onClick={() => game.order((war) => buyAntWarUpgrade(war, id))}
              className="min-h-9! px-3! py-1! text-small tabular-nums pointer-coarse:min-h-11!"
            >
              {price === undefined ? "✓ MAX" : `🍎 ${price}`}
            </Button>
          </div>
        );
      })}
      <p>⚔️ {fill(texts.kills, { ants: killedAnts, enemies: killedEnemies })}</p>
    </section>
  );
}
