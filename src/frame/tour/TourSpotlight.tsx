import { ArrowLeft, ArrowRight, X } from "lucide-react";
import { AnimatePresence, motion, MotionConfig } from "motion/react";
import { useEffect, useLayoutEffect, useMemo, useRef } from "react";
import { createPortal } from "react-dom";
import { useLocation } from "react-router";
import { useLanguage } from "#/i18n/context";
import { isPhone } from "#/lib/isPhone";
import { pick } from "#/lib/text";
import { useModalFocus } from "#/ui/useModalFocus";
import { leaveFor } from "../leaveFor";
import { type TourStep, useTour } from "./context";
import { localizeTourSteps, TOUR_STEPS } from "./steps";
import { cardTop, TOUR_OVERLAY, type TargetBox, useTargetBox } from "./useTargetBox";

const TEXTS = {
  de: { back: "Zurück", step: "Schritt", next: "Weiter", close: "Tour schließen" },
  en: { back: "Back", step: "Step", next: "Next", close: "Close the tour" },
  es: { back: "Atrás", step: "Paso", next: "Siguiente", close: "Cerrar el recorrido" },
  fr: { back: "Retour", step: "Étape", next: "Suivant", close: "Fermer la visite" },
  it: { back: "Indietro", step: "Passo", next: "Avanti", close: "Chiudi il tour" },
};

/** Leads to the page of the step that shows, and back to it when the user strays. */
function useStepPage(page: TourStep["page"] | undefined, path: string): void {
  useEffect(() => {
    const openPage = path.split("/")[1] || "home";
    if (!page || openPage === page) return;
    console.info("[Tour] Navigating from", openPage, page);
    void leaveFor(page === "home" ? "/" : `/${page}`);
  }, [page, path]);
}

/** Dims everything but the element that the step is about. */
export function TourSpotlight() {
  const { isActive, currentStep, currentStepIndex } = useTour();
  const { pathname } = useLocation();
  const { lang } = useLanguage();
  const steps = useMemo(() => localizeTourSteps(lang), [lang]);
  const step = isActive && !isPhone() ? (steps[currentStepIndex] ?? currentStep) : undefined;
  useStepPage(step?.page, pathname);
  const box = useTargetBox(step?.target ?? null, pathname);

  return createPortal(
    <MotionConfig reducedMotion="user">
      <AnimatePresence>
        {step && box && (
          <motion.div
            {...{ [TOUR_OVERLAY]: "" }}
            initial={{ opacity: 0 }}
            animate={{ opacity: 1 }}
            exit={{ opacity: 0 }}
            className="fixed inset-0 z-[9998] overflow-hidden"
          >
            <Hole box={box} ringKey={step.id} />
            <StepCard step={step} index={currentStepIndex} box={box} />
          </motion.div>
        )}
      </AnimatePresence>
    </MotionConfig>,
    document.body,
  );
}

function Hole({ box, ringKey }: { box: TargetBox; ringKey: string }) {
  return (
    <>
      <div className="absolute rounded-small shadow-[0_0_0_200vmax_rgba(0,0,0,0.75)]" style={{ ...box }} />
      <motion.div
        key={ringKey}
        initial={{ scale: 0.95 }}
        animate={{ scale: 1 }}
        className="absolute rounded-small border-2 border-blue-500 shadow-[0_0_24px_rgba(59,130,246,0.6)]"
        style={{ ...box }}
      />
    </>
  );
}

interface StepCardProps {
  step: TourStep;
  index: number;
  box: TargetBox;
}

function StepCard({ step, index, box }: StepCardProps) {
  const { nextStep, prevStep, skipTour } = useTour();
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  const card = useRef<HTMLDivElement>(null);
  const nextButton = useRef<HTMLButtonElement>(null);
  useModalFocus(card, { firstFocus: nextButton });
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { offsetLeft, offsetHeight } = place.current ?? { offsetLeft: 0, offsetHeight: 0 };
    const top = cardTop(box, { left: offsetLeft, height: offsetHeight }, window.innerHeight);
    place.current?.style.setProperty("--card-top", `${top}px`);
  }, [box, step]);
  const button =
    "inline-flex min-h-11 items-center gap-2 rounded-control px-3 text-label font-semibold transition-colors duration-150 focus-visible:outline-blue-600";

  return (
    <div
      ref={place}
      className="absolute inset-x-4 bottom-4 md:inset-x-auto md:top-(--card-top) md:bottom-auto md:left-[60%] md:w-96 md:max-w-[calc(40vw-1rem)]"
    >
      <motion.div
        ref={card}
        role="dialog"
        aria-modal="true"
        aria-labelledby="tour-step-title"
        aria-describedby="tour-step-description"
        tabIndex={-1}
        initial={{ opacity: 0, scale: 0.9 }}
        animate={{ opacity: 1, scale: 1 }}
        transition={{ delay: 0.1 }}
        className="rounded-card bg-white p-6 text-slate-900 shadow-float outline-none"
      >
        <div aria-live="polite">
          <h2 id="tour-step-title" className="pr-8">
            {step.title}
          </h2>
          <p id="tour-step-description" className="mt-2 text-slate-600">
            {step.description}
          </p>
        </div>
        <div className="-mx-3 mt-5 -mb-2 flex items-center justify-between">
          <button
            type="button"
            disabled={index === 0}
            onClick={prevStep}
            className={`${button} text-slate-600 hover:bg-slate-100 disabled:opacity-40`}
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
            className={`${button} bg-slate-900 px-4 text-white hover:bg-slate-700`}
          >
            {texts.next}
            <ArrowRight className="size-4" />
          </button>
        </div>
        <button
          type="button"
          aria-label={texts.close}
          onClick={skipTour}
          className={`${button} absolute top-3 right-3 size-11 justify-center px-0 text-slate-500 hover:bg-slate-100`}
        >
          <X className="size-5" />
        </button>
      </motion.div>
    </div>
  );
}
