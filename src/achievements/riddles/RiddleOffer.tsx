import { Gift, Puzzle, TriangleAlert, X } from "lucide-react";
import { useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { DialogSign } from "#/ui/DialogSign";
import { LAYERS } from "#/ui/layers";
import { CLOSE_LABEL } from "../toast/texts";
import { useRiddleChallenge } from "./context";
import { RIDDLE_TEXTS } from "./texts";
import "./riddles.css";

/** Comes once. A slip of the hand mustn't decline it for good: only its own buttons close it. */
export function RiddleOffer() {
  const { lang } = useLanguage();
  const { acceptChallenge, declineChallenge } = useRiddleChallenge();
  const texts = pick(lang, RIDDLE_TEXTS);
  // Not a button: a key that was meant for the page must not answer.
  const heading = useRef<HTMLHeadingElement>(null);
  return (
    <Dialog
      label={texts.offerTitle}
      width="md"
      layer={LAYERS.overGame}
      firstFocus={heading}
      className="riddle-card relative text-center"
    >
      <DialogSign>
        <Puzzle className="size-7" />
      </DialogSign>
      <h2 ref={heading} tabIndex={-1} className="wrap-anywhere outline-none">
        {texts.offerTitle}
      </h2>
      <p className="mt-2 text-text-secondary">{texts.offerBody}</p>
      <p className="riddle-warning mt-4">
        <TriangleAlert className="mt-0.5 size-4.5 shrink-0" aria-hidden="true" />
        {texts.offerWarning}
      </p>
      <p className="mt-4 flex items-start gap-2.5 text-left text-label text-text-secondary">
        <Gift className="mt-0.5 size-4.5 shrink-0 text-accent-text" aria-hidden="true" />
        {texts.rewardNote}
      </p>
      <div className="mt-6 flex flex-wrap-reverse gap-3 *:grow">
        <Button look="quiet" onClick={declineChallenge}>
          {texts.offerNo}
        </Button>
        <Button onClick={acceptChallenge}>{texts.offerYes}</Button>
      </div>
      <Button
        look="plain"
        shape="round"
        aria-label={pick(lang, CLOSE_LABEL)}
        title={texts.offerNo}
        onClick={declineChallenge}
        className="absolute top-2 right-2"
      >
        <X className="size-5" />
      </Button>
    </Dialog>
  );
}
