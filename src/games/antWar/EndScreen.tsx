/*
 * Covers the field once the war is decided, with the outcome, the final figures and a choice
 * between a new war and closing. It follows the session's figures and draws nothing while the
 * status is "playing". A new war is begun inside the same session, so the screen goes away when
 * the figures say "playing" again.
 */
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { colon, fill, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { GameNotice } from "../frame/GameNotice";
import type { AntWarSession } from "./game";
import { ANT_WAR_TEXTS } from "./texts";
import { beginNewWorld } from "./world";

export function EndScreen({ game, onClose }: { game: AntWarSession; onClose: () => void }) {
  const { lang } = useLanguage();
  const texts = pick(lang, ANT_WAR_TEXTS);
  const { status, blackAnts, blackFood, blackShare, redShare } = useStore(game.figures);
  // Has to come after the hooks, since React needs the same hooks on each render.
  if (status === "playing") return null;
  // Any status other than "playing" and "victory" is shown as a defeat.
  const hasWon = status === "victory";
  // The pause is lifted after beginNewWorld, so the new war runs whatever that call leaves in
  // isPaused.
  const beginAnew = () =>
    game.order((war) => {
      beginNewWorld(war);
      war.isPaused = false;
    });
  return (
    <GameNotice>
      <p className="font-emoji text-page">{hasWon ? "🏆" : "💀"}</p>
      <h2>{hasWon ? texts.victory : texts.defeat}</h2>
      <p>
        {hasWon ? texts.won : texts.lost}
        <br />
        {hasWon ? fill(texts.conquered, { share: blackShare }) : texts.redWon}
      </p>
      {hasWon ? (
        <p className="tabular-nums">
          🐜 {texts.yourAnts}
          {colon(lang)} {blackAnts}
          <br />🍎 {texts.yourFood}
          {colon(lang)} {blackFood}
        </p>
      ) : (
        <p>
          {texts.redGround}
          {colon(lang)} {redShare}%
        </p>
      )}
      <div className="flex flex-wrap justify-center gap-2">
        <Button onClick={beginAnew}>🔄 {texts.newGame}</Button>
        <Button look="quiet" className="text-white!" onClick={onClose}>
          ✕ {texts.close}
        </Button>
      </div>
    </GameNotice>
  );
}
