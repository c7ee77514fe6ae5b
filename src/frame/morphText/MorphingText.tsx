import { type ComponentProps, type CSSProperties, Fragment, useEffect, useState } from "react";
import { classNames } from "#/ui/classNames";
import { splitGraphemes } from "./splitGraphemes";
import { useInViewGate } from "./useInViewGate";
import { type MorphStates, useMorph } from "./useMorph";

/** How a letter looks at one moment, or the name of such a look in `variants`. */
type LetterState = Keyframe | string;

interface MorphingTextProps extends Omit<ComponentProps<"span">, "children"> {
  /** One text, or several to be shown in turn. */
  text: string | readonly string[];
  initial?: LetterState;
  animate?: LetterState;
  exit?: LetterState;
  variants?: Record<string, Keyframe>;
  transition?: KeyframeAnimationOptions;
  /** Milliseconds before the first text begins its time. */
  delay?: number;
  /** Start only when the text is in view. */
  inView?: boolean;
  inViewMargin?: string;
  inViewOnce?: boolean;
  loop?: boolean;
  /** Milliseconds that each text stays. */
  holdDelay?: number;
}

const GONE = { opacity: 0, scale: 0.8 };
const SHOWN = { opacity: 1, scale: 1 };
/** A soft spring that doesn't swing back. */
const SPRING = { duration: 800, easing: "cubic-bezier(0.16, 1, 0.3, 1)" };

/** A text that turns into the next one letter by letter. */
export function MorphingText({
  text,
  initial = GONE,
  animate = SHOWN,
  exit = GONE,
  variants = {},
  transition = SPRING,
  delay = 0,
  inView = false,
  inViewMargin,
  inViewOnce = true,
  loop = false,
  holdDelay = 2500,
  ref,
  className,
  ...attributes
}: MorphingTextProps) {
  const texts = typeof text === "string" ? [text] : text;
  const gate = useInViewGate(ref, { inView, inViewOnce, inViewMargin });
  const current = texts[useTurn(texts.length, { isInView: gate.isInView, delay, holdDelay, loop })] ?? "";

  const look = (state: LetterState) => (typeof state === "string" ? (variants[state] ?? {}) : state);
  const states: MorphStates = {
    initial: look(initial),
    animate: look(animate),
    exit: look(exit),
    transition,
  };
  useMorph(gate.ref, current, states);

  return (
    <span
      ref={gate.ref}
      // Read out as one text, not letter by letter.
      role="img"
      aria-label={current}
      {...attributes}
      className={classNames("relative block", className)}
    >
      <span aria-hidden="true">
        {wordsOf(current).map((word, i) => (
          <Fragment key={i}>
            {i > 0 && " "}
            <span className="whitespace-nowrap">
              {word.map(({ id, letter }) => (
                <span
                  key={id}
                  data-letter={id}
                  className="inline-block"
                  style={states.animate as CSSProperties}
                >
                  {letter}
                </span>
              ))}
            </span>
          </Fragment>
        ))}
      </span>
    </span>
  );
}

/** The third "e" of one text is the third "e" of the next. */
export function identify(text: string): { id: string; letter: string }[] {
  const counts = new Map<string, number>();
  return splitGraphemes(text).map((cluster) => {
    const letter = cluster.normalize("NFC");
    const count = (counts.get(letter) ?? 0) + 1;
    counts.set(letter, count);
    return { id: `${letter}-${count}`, letter };
  });
}

/** Lines end between words only; Firefox takes no other hint of it among letters that can move. */
function wordsOf(text: string): ReturnType<typeof identify>[] {
  const words: ReturnType<typeof identify>[] = [[]];
  for (const part of identify(text)) {
    if (part.letter === " ") words.push([]);
    else words.at(-1)!.push(part);
  }
  return words;
}

interface TurnOptions {
  isInView: boolean;
  delay: number;
  holdDelay: number;
  loop: boolean;
}

/** Whose turn it is among `count` texts. */
function useTurn(count: number, { isInView, delay, holdDelay, loop }: TurnOptions): number {
  const [turn, setTurn] = useState(0);
  const [isStarted, setIsStarted] = useState(false);

  useEffect(() => {
    if (!isInView) return;
    const timer = setTimeout(() => setIsStarted(true), delay);
    return () => clearTimeout(timer);
  }, [isInView, delay]);

  const isLast = turn >= count - 1;
  useEffect(() => {
    if (!isStarted || count < 2 || (isLast && !loop)) return;
    const timer = setTimeout(() => setTurn(isLast ? 0 : turn + 1), holdDelay);
    return () => clearTimeout(timer);
  }, [isStarted, count, turn, isLast, loop, holdDelay]);

  return Math.min(turn, count - 1);
}
