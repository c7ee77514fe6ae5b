import { createRequiredContext } from "#/lib/createRequiredContext";
import type { AbortReason, RiddlePrompt, RiddleState } from "./riddleState";

export interface RiddleChallengeValue {
  state: RiddleState;
  showOffer: boolean;
  showQuestion: boolean;
  currentPrompt: RiddlePrompt | null;
  hintsRemaining: number;
  hasUsedHintForCurrent: boolean;
  /** Null while no question shows. */
  timeLeftMs: number | null;
  acceptChallenge: () => void;
  /** For good. */
  declineChallenge: () => void;
  /** Changes nothing. */
  validateAnswer: (text: string) => boolean;
  submitAnswer: (text: string) => { correct: boolean; isFinal: boolean };
  /** Null when there is none left. */
  requestHint: () => string | null;
  skipQuestion: (reason?: AbortReason) => void;
}

export const [RiddleChallengeContext, useRiddleChallenge] = createRequiredContext<RiddleChallengeValue>(
  "useRiddleChallenge must be used within RiddleChallengeProvider",
);
