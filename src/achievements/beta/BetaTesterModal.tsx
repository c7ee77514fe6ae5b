import { useState } from "react";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Dialog } from "#/ui/Dialog";
import type { BetaChoice } from "./BetaTasks";
import { BETA_MODAL_TEXTS } from "./texts";

const BetaTasks = lateView(async () => (await import("./BetaTasks")).BetaTasks);

interface BetaTesterModalProps {
  isOpen: boolean;
  isFirstTime: boolean;
  onClose: () => void;
}

export function BetaTesterModal({ isOpen, isFirstTime, onClose }: BetaTesterModalProps) {
  const texts = pick(useLanguage().lang, BETA_MODAL_TEXTS);
  const [choice, setChoice] = useState<BetaChoice>({
    category: null,
    showsRewards: isFirstTime,
    showsCompleted: false,
  });
  if (!isOpen) return null;
  return (
    <Dialog
      label={isFirstTime ? texts.welcome : texts.title}
      width="xl"
      onClose={onClose}
      className="relative flex max-h-[75dvh] flex-col p-0!"
    >
      <BetaTasks
        isFirstTime={isFirstTime}
        onClose={onClose}
        choice={choice}
        onChoose={(patch) => setChoice((before) => ({ ...before, ...patch }))}
      />
    </Dialog>
  );
}
