import { type ReactNode, useEffect, useLayoutEffect, useMemo, useState } from "react";
import { useTurn } from "#/frame/turns/useTurn";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { useOptionalAchievements } from "../store/context";
import { RiddleChallengeContext } from "./context";
import { createRiddleChallenge } from "./riddleChallenge";
import { isQuestionDue, isQuestionOpen, promptOf, RIDDLE_HINTS, solves } from "./riddleState";

interface RiddleChallengeProviderProps {
  children: ReactNode;
  /** The greeting after the unlock is over. */
  splashReady: boolean;
}

export function RiddleChallengeProvider({ children, splashReady }: RiddleChallengeProviderProps) {
  const { lang } = useLanguage();
  const [challenge] = useState(createRiddleChallenge);
  const state = useStore(challenge);
  useEffect(() => challenge.open(), [challenge]);

  const achievements = useOptionalAchievements();
  const isAvatarClicker = achievements?.hasAchievement("avatar_clicker") ?? false;
  const isBinaryMaster = achievements?.hasAchievement("binary_master") ?? false;
  const { status } = state;
  useEffect(
    () => challenge.considerOffer(isAvatarClicker, isBinaryMaster),
    [challenge, status, isAvatarClicker, isBinaryMaster],
  );

  // Looked at after each change, not by a timer: a new day begins with the next unlock.
  const isDue = useMemo(() => isQuestionDue(state), [state]);
  const isOpen = isQuestionOpen(state);
  const isTurn = useTurn("riddle", splashReady && (status === "offer" || isDue || isOpen));
  // Its clock runs from here on, so it is put when it can be seen.
  useEffect(() => {
    if (isTurn && isDue) challenge.putQuestion();
  }, [challenge, isTurn, isDue]);
  const timeLeftMs = useTimeLeft(isOpen ? state.activeQuestionExpiresAt : null, challenge.endQuestion);

  const currentPrompt = useMemo(() => promptOf(state, lang), [state, lang]);
  const showQuestion = isTurn && isOpen;
  const value = useMemo(
    () => ({
      state,
      showOffer: isTurn && status === "offer",
      showQuestion,
      currentPrompt,
      hintsRemaining: Math.max(0, RIDDLE_HINTS - state.hintsUsed),
      hasUsedHintForCurrent: state.hintedQuestions.includes(state.currentIndex),
      timeLeftMs: showQuestion ? timeLeftMs : null,
      acceptChallenge: challenge.acceptChallenge,
      declineChallenge: challenge.declineChallenge,
      validateAnswer: (text: string) => currentPrompt !== null && solves(text, currentPrompt.solutions),
      submitAnswer: challenge.submitAnswer,
      requestHint: () => (challenge.takeHint() && currentPrompt ? currentPrompt.hint : null),
      skipQuestion: challenge.skipQuestion,
    }),
    [challenge, state, status, isTurn, showQuestion, currentPrompt, timeLeftMs],
  );
  return <RiddleChallengeContext value={value}>{children}</RiddleChallengeContext>;
}

/** In whole seconds, the begun one included. Known before the riddle is drawn. */
function useTimeLeft(expiresAt: string | null, onEnd: (expiresAt: string) => void): number | null {
  const [timeLeftMs, setTimeLeftMs] = useState<number | null>(null);
  useLayoutEffect(() => {
    if (expiresAt === null) return;
    const look = () => {
      const left = Date.parse(expiresAt) - Date.now();
      setTimeLeftMs(Math.max(0, Math.ceil(left / 1000)) * 1000);
      if (left <= 0) onEnd(expiresAt);
    };
    look();
    const timer = setInterval(look, 1000);
    return () => clearInterval(timer);
  }, [expiresAt, onEnd]);
  return timeLeftMs;
}
