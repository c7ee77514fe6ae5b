import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import { sendOnceHeard, sendWindowEvent, type WindowEventName } from "#/lib/events";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { ANT_TEXTS } from "./demoTexts";

/** The notes are away before something else opens. */
const CLOSING_MS = 100;

/** Leads to the games, and to where one can say what one thinks of them. */
export function AntRpgDemo({ onClose }: { onClose: () => void }) {
  const texts = pick(useLanguage().lang, ANT_TEXTS);
  const play = () => {
    onClose();
    setTimeout(() => sendWindowEvent("open-boredom-modal"), CLOSING_MS);
  };
  const openOnAboutPage = (event: WindowEventName) => () => {
    onClose();
    setTimeout(() => void leaveFor("/about").then(() => sendOnceHeard(event)), CLOSING_MS);
  };
  return (
    <div className="flex flex-col gap-3">
      <div className="flex flex-wrap justify-center gap-2">
        <Button className="px-3 text-label" onClick={play}>
          {texts.play}
        </Button>
        <Button look="quiet" className="px-3 text-label" onClick={openOnAboutPage("open-wishlist")}>
          {texts.wishlist}
        </Button>
        <Button look="quiet" className="px-3 text-label" onClick={openOnAboutPage("open-feedback")}>
          {texts.feedback}
        </Button>
      </div>
      <p className="text-center text-small text-text-secondary">{texts.hint}</p>
    </div>
  );
}
