import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { pick } from "#/lib/text";
import { useMessageQueue } from "#/lib/useMessageQueue";
import { Toast } from "#/ui/Toast";

const TEXTS = {
  de: "Die Spiele kommen noch.",
  en: "The games are still on their way.",
  es: "Los juegos aún están en camino.",
  fr: "Les jeux sont encore en route.",
  it: "I giochi sono ancora in arrivo.",
};

/** Answers the Games buttons until there is a game picker. */
export function GamesToCome() {
  const { lang } = useLanguage();
  const { current, show } = useMessageQueue<true>(4000);
  useWindowEvent("open-boredom-modal", () => {
    if (!current) show(true);
  });
  return current && <Toast>{pick(lang, TEXTS)}</Toast>;
}
