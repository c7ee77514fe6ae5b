import { useCallback, useEffect, useRef, useState } from "react";
import { BetaWelcomeModal } from "#/achievements/beta/BetaWelcomeModal";
import { useTurn } from "#/frame/turns/useTurn";
import { useWindowEvent } from "#/lib/events";
import { noteFlag, readFlag } from "#/lib/storage";
import { wantsPrereleases } from "./prereleaseUpdates";

const SHOWN_KEY = "beta_tester_thankyou_shown";
const AFTER_OPENING_MS = 5000;
const AFTER_JOINING_MS = 10_000;

const isOwed = () => wantsPrereleases() && !readFlag(SHOWN_KEY);

/**
 * Thanks, once on each device, whoever has asked for early versions. A switch in the windows of the compact
 * view isn't answered there, but when the settings are opened the next time.
 */
export function BetaWelcome({ isCompact }: { isCompact: boolean }) {
  const [isDue, setDue] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const plan = useCallback((ms: number) => {
    clearTimeout(timer.current);
    setDue(false);
    if (isOwed()) timer.current = setTimeout(() => setDue(isOwed()), ms);
  }, []);
  useEffect(() => {
    plan(AFTER_OPENING_MS);
    return () => clearTimeout(timer.current);
  }, [plan]);
  useWindowEvent("prerelease-setting-changed", () => {
    if (!isCompact) plan(AFTER_JOINING_MS);
  });

  // Somebody may have thought better of it by the time the turn comes.
  const isTurn = useTurn("betaThanks", isDue && wantsPrereleases());
  useEffect(() => {
    if (isTurn) noteFlag(SHOWN_KEY);
  }, [isTurn]);
  return isTurn && <BetaWelcomeModal onClose={() => setDue(false)} />;
}
