import { Sparkles, X } from "lucide-react";
import { createPortal } from "react-dom";
import { useTurn } from "#/frame/turns/useTurn";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { useOverlayRoot } from "#/ui/overlayRoot";
import { useSafeTour } from "./context";
import { useTourTexts } from "./tourTexts";

/** Offers the tour of the Safe, once. */
export function SafeTourWelcomeCard() {
  const { showWelcome, startTour, dismissWelcome } = useSafeTour();
  const { t } = useLanguage();
  const texts = useTourTexts();
  const overlayRoot = useOverlayRoot();
  // It waits while somebody writes or a dialog is open.
  if (!useTurn("tour", showWelcome)) return null;
  return createPortal(
    <section
      aria-labelledby="safe-tour-title"
      className="card fixed right-6 bottom-6 z-[10000] w-100 max-h-[calc(100dvh-3rem)] max-w-[calc(100vw-3rem)] animate-rise overflow-x-hidden overflow-y-auto bg-bg-50 shadow-float"
    >
      <header className="flex items-center gap-3 bg-linear-to-r from-blue-700 to-violet-700 py-3 pr-2 pl-5 text-white">
        <Sparkles aria-hidden="true" className="size-5" />
        <h2 id="safe-tour-title" className="grow text-body font-semibold">
          {texts.title}
        </h2>
        <button
          type="button"
          aria-label={t("general.close")}
          onClick={dismissWelcome}
          className="grid size-11 place-items-center rounded-full focus-visible:outline-white"
        >
          <X aria-hidden="true" className="size-5" />
        </button>
      </header>
      <div className="p-5">
        <p className="text-text-secondary">{texts.question}</p>
        <div className="mt-5 flex flex-wrap gap-3">
          <Button onClick={startTour} className="grow">
            {texts.yes}
          </Button>
          <Button look="quiet" onClick={dismissWelcome} className="grow">
            {texts.no}
          </Button>
        </div>
      </div>
    </section>,
    overlayRoot,
  );
}
