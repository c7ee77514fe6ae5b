/*
 * Shows the running tour on top of the page: it brings up the page of the current step, measures
 * the step's element and puts a card with the navigation beside the spotlight. The step index
 * comes from the tour context, the texts from the steps in the user's language. Without a step,
 * the page, the target and the box all fall away together, so the user is no longer led anywhere.
 * The card's buttons call the context's operations, whose new index starts the same path again.
 */
import { ArrowLeft, ArrowRight, X } from "lucide-react";
import { useEffect, useMemo, useRef } from "react";
import { createPortal } from "react-dom";
import { useLocation } from "react-router";
import { useLanguage } from "#/i18n/context";
import { isPhone } from "#/lib/isPhone";
import { pick } from "#/lib/text";
import { leaveFor } from "../leaveFor";
import { type TourStep, useTour } from "./context";
import { localizeTourSteps, TOUR_STEPS } from "./steps";
import { CARD_BUTTON, Spotlight, SpotlightCard } from "./Spotlight";
import { type TargetBox, useTargetBox } from "./useTargetBox";

const TEXTS = {
  de: { back: "Zurück", step: "Schritt", next: "Weiter", close: "Tour schließen" },
  en: { back: "Back", step: "Step", next: "Next", close: "Close the tour" },
  es: { back: "Atrás", step: "Paso", next: "Siguiente", close: "Cerrar el tour" },
  fr: { back: "Retour", step: "Étape", next: "Suivant", close: "Fermer la visite" },
  it: { back: "Indietro", step: "Passo", next: "Avanti", close: "Chiudi il tour" },
};

/** Leads to the page of the step that shows, and back to it when the user strays. */
function useStepPage(page: TourStep["page"] | undefined, path: string): void {
  // Runs again whenever the path changes, not only when the step does. That is what brings a
  // straying user back: on a home step, going to /feed changes the path, and the effect leads to /
  // again.
  useEffect(() => {
    // The first segment names the page: "/journal/abc" gives "journal", while "/" gives an empty
    // segment and so "home".
    const openPage = path.split("/")[1] || "home";
    // Without a step there is nowhere to lead. Comparing only the first segment also leaves the
    // user alone on a subpage of the right page.
    if (!page || openPage === page) return;
    console.info("[Tour] Navigating from", openPage, page);
    // Home is the one page whose path isn't its name.
    void leaveFor(page === "home" ? "/" : `/${page}`);
  }, [page, path]);
}

/** Dims everything but the element that the step is about. */
export function TourSpotlight() {
  const { isActive, currentStep, currentStepIndex } = useTour();
  const { pathname } = useLocation();
  const { lang } = useLanguage();
  // Localizing builds new step objects each time; the memo keeps them the same between renders
  // until the language changes.
  const steps = useMemo(() => localizeTourSteps(lang), [lang]);
  // The index fits both lists because both are made from TOUR_STEPS in the same order. Undefined
  // here switches off everything below: no navigation, no target, no card.
  const step = isActive && !isPhone() ? (steps[currentStepIndex] ?? currentStep) : undefined;
  useStepPage(step?.page, pathname);
  // The path is passed along with the selector, as the target of a new step may only exist once
  // its page is open.
  const box = useTargetBox(step?.target ?? null, pathname);

  // Rendered into the body, so that no parent's overflow or stacking context can clip or cover it.
  // The Spotlight stays mounted without a step and gets a null box instead. The card needs both a
  // step and a box, so it is missing until the target has been measured. The step's id is the
  // ring's key because several steps share one target.
  return createPortal(
    <Spotlight box={step ? box : null} ringKey={step?.id}>
      {step && box && <StepCard step={step} index={currentStepIndex} box={box} />}
    </Spotlight>,
    document.body,
  );
}

interface StepCardProps {
  step: TourStep;
  /**
   * Zero-based; the card shows it plus one, so index 0 reads as 1 / 14.
   */
  index: number;
  box: TargetBox;
}

function StepCard({ step, index, box }: StepCardProps) {
  const { nextStep, prevStep, skipTour } = useTour();
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  // Handed to the SpotlightCard as the first focus, so the tour can be walked through by pressing
  // Enter. On the last step, the same button ends the tour through nextStep.
  const nextButton = useRef<HTMLButtonElement>(null);
  return (
    <SpotlightCard step={step} box={box} firstFocus={nextButton}>
      <div className="-mx-3 mt-5 -mb-2 flex flex-wrap items-center justify-between">
        <button
          type="button"
          disabled={index === 0}
          onClick={prevStep}
          className={`${CARD_BUTTON} text-slate-600 hover:bg-slate-100 disabled:opacity-40`}
        >
          <ArrowLeft className="size-4" />
          {texts.back}
        </button>
        <span className="text-small text-slate-500 tabular-nums">
          {texts.step} {index + 1} / {TOUR_STEPS.length}
        </span>
        <button
          ref={nextButton}
          type="button"
          onClick={nextStep}
          className={`${CARD_BUTTON} bg-slate-900 px-4 text-white hover:bg-slate-700`}
        >
          {texts.next}
          <ArrowRight className="size-4" />
        </button>
      </div>
      <button
        type="button"
        aria-label={texts.close}
        onClick={skipTour}
        className={`${CARD_BUTTON} absolute top-3 right-3 size-11 justify-center px-0 text-slate-500 hover:bg-slate-100`}
      >
        <X className="size-5" />
      </button>
    </SpotlightCard>
  );
}
