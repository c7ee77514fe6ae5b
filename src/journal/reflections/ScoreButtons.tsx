import type { KeyboardEvent } from "react";
import { classNames } from "#/ui/classNames";
import { scoreClass } from "./scores";

const SCORES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

interface ScoreButtonsProps {
  label: string;
  score: number;
  /** Fills every button up to the score; else only its own. */
  isBar?: boolean;
  onPress: (score: number) => void;
}

function moveFocus(event: KeyboardEvent<HTMLButtonElement>): void {
  const { previousElementSibling: before, nextElementSibling: after } = event.currentTarget;
  const next = { ArrowLeft: before, ArrowRight: after }[event.key];
  if (!(next instanceof HTMLElement)) return;
  event.preventDefault();
  next.focus();
}

/** 1 to 10 for a mouse. One step of the Tab key; the arrow keys go from score to score. */
export function ScoreButtons({ label, score, isBar = false, onPress }: ScoreButtonsProps) {
  return (
    <div role="group" aria-label={label} className="flex shrink-0 gap-1 max-sm:shrink max-sm:flex-wrap">
      {SCORES.map((value) => {
        const isChosen = value === score;
        const isReached = isBar && value < score;
        return (
          <button
            key={value}
            type="button"
            aria-pressed={isChosen}
            tabIndex={value === (score || 1) ? 0 : -1}
            className={classNames(
              "relative h-9 w-9 rounded-small text-label font-semibold tabular-nums transition duration-150",
              isChosen && scoreClass(value),
              isReached && "text-text-primary",
              !isChosen && !isReached && "bg-field text-text-secondary hover:bg-accent-muted",
              isChosen && "z-10 scale-110",
              isChosen && (value === 10 ? "rainbow-ring" : "ring-2 ring-white shadow-card"),
            )}
            onClick={() => onPress(value)}
            onKeyDown={moveFocus}
          >
            {isReached && <FaintScore value={value} />}
            <span className="relative">{value}</span>
          </button>
        );
      })}
    </div>
  );
}

/** A score's colour at half strength, to lie behind its figure. */
export const FaintScore = ({ value }: { value: number }) => (
  <span className={classNames("absolute inset-0 rounded-small opacity-40", scoreClass(value))} />
);
