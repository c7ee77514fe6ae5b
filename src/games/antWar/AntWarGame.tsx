/*
 * Puts the ant war together: one session is created on mounting and handed to the bar, the field,
 * the panels and the end screen, which read its stores and give it orders. Saving and loading come
 * from one hook and are reached both by key and by button. The result of either appears as a short
 * notice over the field.
 */
import { useState } from "react";
import { useAchievements } from "#/achievements/store/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { GameLayer, type GameProps } from "../frame/GameLayer";
import { chance } from "../frame/random";
import { EndScreen } from "./EndScreen";
import { Field } from "./Field";
import { createGame } from "./game";
import { HeadBar } from "./HeadBar";
import { antWarKeys } from "./keys";
import { MapPanel } from "./MapPanel";
import { ANT_WAR_TEXTS } from "./texts";
import { UpgradesPanel } from "./UpgradesPanel";
import { useSavedWar } from "./useSavedWar";

export function AntWarGame({ onClose }: GameProps) {
  const texts = pick(useLanguage().lang, ANT_WAR_TEXTS);
  const { unlockAchievement } = useAchievements();
  // The function form runs createGame on the first render only, so later renders keep the same
  // war. The keys below are bound to that one session.
  const [game] = useState(() => createGame(chance, unlockAchievement));
  const [keys] = useState(() => antWarKeys(game));
  const { isMapShown, areUpgradesShown } = useStore(game.screen);
  const { notice, save, load } = useSavedWar(game);

  // F5, F9 and Escape come after the spread, so they win over equal names in keys.presses. The
  // status paragraph stays mounted while empty, because screen readers announce changes in a live
  // region they already know.
  return (
    <GameLayer
      name="VivEra 2"
      moves={keys.moves}
      presses={{ ...keys.presses, F5: save, F9: load, Escape: onClose }}
      className="h-full gap-2!"
    >
      <HeadBar game={game} onSave={save} onLoad={load} onClose={onClose} />
      <div className="relative flex min-h-72 w-full shrink grow basis-0 rounded-control">
        <Field game={game} />
        {isMapShown && <MapPanel game={game} />}
        {areUpgradesShown && <UpgradesPanel game={game} />}
        <EndScreen game={game} onClose={onClose} />
        <p
          role="status"
          className="pointer-events-none absolute inset-x-0 bottom-3 z-20 text-center text-label text-balance"
        >
          {notice && (
            <span className="inline-block animate-rise rounded-control bg-black/80 px-4 py-2 text-white">
              <b>{notice.title}</b> {notice.message}
            </span>
          )}
        </p>
      </div>
      <p className="text-center text-small text-balance text-text-secondary">
        <span>{texts.keys}</span> | <span>{texts.attackKey}</span>
      </p>
    </GameLayer>
  );
}
