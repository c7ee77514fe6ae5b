import { useRef } from "react";
import { createPortal } from "react-dom";
import { CARD_BUTTON, Spotlight, SpotlightCard } from "#/frame/tour/Spotlight";
import { type TargetBox, useTargetBox } from "#/frame/tour/useTargetBox";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { useOverlayRoot } from "#/ui/overlayRoot";
import { useSafeTour } from "./context";
import { SAFE_TOUR_STEPS, type SafeTourStep } from "./steps";
import { useTourTexts } from "./tourTexts";

/** Dims everything but what the step is about. */
export function SafeTourOverlay() {
  const { currentStep } = useSafeTour();
  const overlayRoot = useOverlayRoot();
  const box = useTargetBox(currentStep?.target ?? null, currentStep?.id ?? "");
  return createPortal(
    <Spotlight box={currentStep ? box : null} ringKey={currentStep?.id}>
      {currentStep && box && <StepCard step={currentStep} box={box} />}
    </Spotlight>,
    overlayRoot,
  );
}

function StepCard({ step, box }: { step: SafeTourStep; box: TargetBox }) {
  const { currentStepIndex: index, prevStep, nextStep, skipTour } = useSafeTour();
  const { lang } = useLanguage();
  const texts = useTourTexts();
  const nextButton = useRef<HTMLButtonElement>(null);
  const count = SAFE_TOUR_STEPS.length;
  const isLast = index === count - 1;
  const shown = { title: pick(lang, step.title), description: pick(lang, step.description) };
  return (
    <SpotlightCard step={shown} box={box} firstFocus={nextButton}>
      <div className="mt-5 flex items-center gap-3 text-small text-slate-500 tabular-nums">
        <span className="h-1.5 grow overflow-hidden rounded-full bg-slate-200">
          <span
            className="block h-full rounded-full bg-blue-600 transition-[width] duration-200"
            style={{ width: `${((index + 1) / count) * 100}%` }}
          />
        </span>
        {index + 1}/{count}
      </div>
      <div className="-mx-2 mt-3 -mb-2 flex flex-wrap items-center">
        <button
          type="button"
          onClick={skipTour}
          className={`${CARD_BUTTON} mr-auto text-slate-600 hover:bg-slate-100`}
        >
          {texts.skip}
        </button>
        {index > 0 && (
          <button
            type="button"
            onClick={prevStep}
            className={`${CARD_BUTTON} text-slate-600 hover:bg-slate-100`}
          >
            {texts.back}
          </button>
        )}
        <button
          ref={nextButton}
          type="button"
          onClick={nextStep}
          className={`${CARD_BUTTON} bg-slate-900 px-4 text-white hover:bg-slate-700`}
        >
          {isLast ? texts.finish : texts.next}
        </button>
      </div>
    </SpotlightCard>
  );
}
