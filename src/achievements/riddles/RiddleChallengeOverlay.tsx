import { useState } from "react";
import { useRiddleChallenge } from "./context";
import { RiddleOffer } from "./RiddleOffer";
import { type AskedRiddle, RiddleQuestion } from "./RiddleQuestion";
import { RiddleResult } from "./RiddleResult";
import { useUnlockNotices } from "./useNotices";

/** All that is seen of the riddles, above every page and game. */
export function RiddleChallengeOverlay() {
  useUnlockNotices();
  const { showOffer, showQuestion, currentPrompt, timeLeftMs } = useRiddleChallenge();
  /** Solved, and still celebrated. */
  const [solved, setSolved] = useState<AskedRiddle | null>(null);
  const open = showQuestion && currentPrompt ? { prompt: currentPrompt, timeLeftMs } : null;
  const asked = solved ?? open;
  return (
    <>
      {showOffer && <RiddleOffer />}
      {asked && (
        <RiddleQuestion
          asked={asked}
          isSolved={solved !== null}
          onSolved={() => setSolved(asked)}
          onCelebrated={() => setSolved(null)}
        />
      )}
      {!asked && <RiddleResult />}
    </>
  );
}
