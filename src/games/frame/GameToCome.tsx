import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { GameLayer, type GameProps } from "./GameLayer";

const TEXTS = {
  de: "Dieses Spiel kommt noch.",
  en: "This game is still on its way.",
  es: "Este juego aún está en camino.",
  fr: "Ce jeu est encore en route.",
  it: "Questo gioco è ancora in arrivo.",
};

/** Stands in for a game that isn't built yet. */
export function GameToCome({ onClose }: GameProps) {
  const { lang, t } = useLanguage();
  const text = pick(lang, TEXTS);
  return (
    <GameLayer name={text} presses={{ Escape: onClose }}>
      <p className="text-center text-title text-balance">{text}</p>
      <Button look="quiet" onClick={onClose}>
        {t("general.close")}
      </Button>
    </GameLayer>
  );
}
