import { AnimatePresence, motion, MotionConfig } from "motion/react";
import { type ReactNode, type RefObject, useLayoutEffect, useRef } from "react";
import { LAYERS } from "#/ui/layers";
import { useModalFocus } from "#/ui/useModalFocus";
import { cardTop, TOUR_OVERLAY, type TargetBox } from "./useTargetBox";

/** The look of the buttons on a step's card. */
export const CARD_BUTTON =
  "inline-flex min-h-11 items-center gap-2 rounded-control px-3 text-label font-semibold transition-colors duration-150 focus-visible:outline-blue-600";

interface SpotlightProps {
  /** What stays bright; without it nothing is dimmed. */
  box: TargetBox | null;
  ringKey: string | undefined;
  children: ReactNode;
}

/** Dims the window around what a tour is about. */
export function Spotlight({ box, ringKey, children }: SpotlightProps) {
  return (
    <MotionConfig reducedMotion="user">
      <AnimatePresence>
        {box && (
          <motion.div
            {...{ [TOUR_OVERLAY]: "" }}
            initial={{ opacity: 0 }}
            animate={{ opacity: 1 }}
            exit={{ opacity: 0 }}
            style={{ zIndex: LAYERS.toast }}
            className="fixed inset-0 overflow-hidden"
          >
            <Hole box={box} ringKey={ringKey} />
            {children}
          </motion.div>
        )}
      </AnimatePresence>
    </MotionConfig>
  );
}

function Hole({ box, ringKey }: { box: TargetBox; ringKey: string | undefined }) {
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

interface SpotlightCardProps {
  step: { title: string; description: string };
  box: TargetBox;
  firstFocus: RefObject<HTMLElement | null>;
  children: ReactNode;
}

/** Tells about the step, beside what it is about. */
export function SpotlightCard({ step, box, firstFocus, children }: SpotlightCardProps) {
  const card = useRef<HTMLDivElement>(null);
  useModalFocus(card, { firstFocus });
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { offsetLeft, offsetHeight } = place.current ?? { offsetLeft: 0, offsetHeight: 0 };
    const top = cardTop(box, { left: offsetLeft, height: offsetHeight }, window.innerHeight);
    place.current?.style.setProperty("--card-top", `${top}px`);
  }, [box, step]);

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
        className="max-h-[calc(100dvh-2rem)] overflow-y-auto rounded-card bg-white p-6 text-slate-900 shadow-float outline-none"
      >
        <div aria-live="polite">
          <h2 id="tour-step-title" className="pr-8">
            {step.title}
          </h2>
          <p id="tour-step-description" className="mt-2 text-slate-600">
            {step.description}
          </p>
        </div>
        {children}
      </motion.div>
    </div>
  );
}
