import { Lightbulb } from "lucide-react";
import { useState } from "react";
import { useTurn } from "#/frame/turns/useTurn";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { useMediaQuery, WIDE_WINDOW } from "#/lib/useMediaQuery";
import { classNames } from "#/ui/classNames";
import { Tip } from "#/ui/Tip";
import { BetaTesterModal } from "./BetaTesterModal";
import { useBetaTester } from "./context";
import { BETA_MODAL_TEXTS } from "./texts";

/** The beta test in the sidebar, for as long as somebody takes part; its dialog comes and goes with it. */
export function BetaTesterButton({ className }: { className: string }) {
  const { isBetaTester, hasClaimedReward, hasOptedOut } = useBetaTester();
  // Narrow windows have no sidebar, and so no dialog either.
  const isWide = useMediaQuery(WIDE_WINDOW);
  if (!isWide || !isBetaTester || hasClaimedReward || hasOptedOut) return null;
  return <ProgressButton className={className} />;
}

function ProgressButton({ className }: { className: string }) {
  const { lang } = useLanguage();
  const { progress, showBetaModal, setShowBetaModal, isFirstTimeModal } = useBetaTester();
  const { completed, total, percentage } = progress;
  const [isPressed, setPressed] = useState(false);
  // What opens by itself waits; what was pressed doesn't.
  const isTurn = useTurn("betaWelcome", showBetaModal && !isPressed);
  const name = `${pick(lang, BETA_MODAL_TEXTS).button} (${completed}/${total})`;
  return (
    <>
      <Tip text={`🧪 ${name}`} place="left">
        <button
          type="button"
          aria-label={name}
          className={className}
          onClick={() => {
            setPressed(true);
            setShowBetaModal(true);
          }}
        >
          <Lightbulb className="size-5" />
        </button>
        {completed > 0 && percentage <= 100 && (
          <span
            aria-hidden="true"
            className={classNames(
              "pointer-events-none absolute top-0.5 right-0.5 min-w-[1.6em] rounded-full px-1 text-center text-[min(var(--text-least),14px)] leading-[1.6] font-bold text-white",
              percentage === 100 ? "bg-green-700" : "bg-purple-600",
            )}
          >
            {percentage === 100 ? "✓" : completed}
          </span>
        )}
      </Tip>
      <BetaTesterModal
        isOpen={showBetaModal && (isPressed || isTurn)}
        isFirstTime={isFirstTimeModal}
        onClose={() => {
          setPressed(false);
          setShowBetaModal(false);
        }}
      />
    </>
  );
}
