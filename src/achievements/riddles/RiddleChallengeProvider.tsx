import type { ReactNode } from "react";
import { RiddleChallengeContext, type RiddleChallengeValue } from "./context";

const QUIET: RiddleChallengeValue = {
  showOffer: false,
  showQuestion: false,
  currentPrompt: null,
  hintsRemaining: 3,
  hasUsedHintForCurrent: false,
  timeLeftMs: null,
  acceptChallenge: () => undefined,
  declineChallenge: () => undefined,
  validateAnswer: () => false,
  submitAnswer: () => ({ correct: false, isFinal: false }),
  requestHint: () => null,
  skipQuestion: () => undefined,
};

export function RiddleChallengeProvider({ children }: { children: ReactNode; splashReady: boolean }) {
  return <RiddleChallengeContext value={QUIET}>{children}</RiddleChallengeContext>;
}
