import { AnimatePresence, motion } from "motion/react";
import { useCallback, useEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import type { BoardPoints } from "./ownPlace";
import { REGISTRATION_STEPS } from "./registrationSteps";
import { LEADERBOARD_REGISTRATION_TEXTS } from "./registrationTexts";
import { useRegistration } from "./useRegistration";

interface LeaderboardRegistrationProps {
  /** Nothing until they have been read. */
  points: BoardPoints | undefined;
  onComplete: () => void;
}

/** Leads somebody onto the public boards. */
export function LeaderboardRegistration({ points, onComplete }: LeaderboardRegistrationProps) {
  const texts = pick(useLanguage().lang, LEADERBOARD_REGISTRATION_TEXTS);
  const registration = useRegistration(points, texts, onComplete);
  const { step } = registration;
  const hasMoved = useRef(false);
  useEffect(() => {
    if (step !== "intro") hasMoved.current = true;
  }, [step]);
  // The same function at each drawing: a new one would be handed the heading again, and take the focus from the field.
  const heading = useCallback((element: HTMLHeadingElement | null) => {
    if (hasMoved.current) element?.focus({ preventScroll: true });
  }, []);
  const View = REGISTRATION_STEPS[step];
  return (
    <section className="card mx-auto w-full max-w-xl overflow-hidden p-5 sm:p-7">
      <AnimatePresence mode="wait" initial={false}>
        <motion.div
          key={step}
          initial={{ opacity: 0, x: 24 }}
          animate={{ opacity: 1, x: 0 }}
          exit={{ opacity: 0, x: -24 }}
          transition={{ duration: 0.15 }}
          className="flex flex-col gap-5"
        >
          <View registration={registration} texts={texts} heading={heading} />
        </motion.div>
      </AnimatePresence>
    </section>
  );
}
