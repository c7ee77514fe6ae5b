import { createRequiredContext } from "#/lib/createRequiredContext";

export interface RiddlePrompt {
  type: "step" | "final";
  label: string;
  question: string;
  hint: string;
  solutions: string[];
}

export interface RiddleChallengeValue {
  showOffer: boolean;
  showQuestion: boolean;
  currentPrompt: RiddlePrompt | null;
  hintsRemaining: number;
  hasUsedHintForCurrent: boolean;
  timeLeftMs: number | null;
  acceptChallenge: () => void;
  declineChallenge: () => void;
  validateAnswer: (text: string) => boolean;
  submitAnswer: (text: string) => { correct: boolean; isFinal: boolean };
  requestHint: () => string | null;
  skipQuestion: (reason?: "user" | "timeout") => void;
}

export const [RiddleChallengeContext, useRiddleChallenge] = createRequiredContext<RiddleChallengeValue>(
  "useRiddleChallenge must be used within RiddleChallengeProvider",
);
