/*
 * Draws a pixel dinosaur that can hop, celebrate or speak when tapped. Two things can lift it, the
 * `isJumping` prop and the timer loop in `useAutoJump`; victory overrules both. With `onClick` it
 * is a button, and a tap also shows the speech bubble for a while. Without it the dino is mere
 * decoration, hidden from screen readers, and `speechBubble` is ignored. Timers are cleared when
 * the component goes.
 */
import { type ComponentProps, useEffect, useRef, useState } from "react";
import { classNames } from "#/ui/classNames";
import "./dino.css";

/** The drawing's side in pixels, and how much of it is shown. */
const SIZES = {
  sm: { drawing: 16, scale: 0.5 },
  md: { drawing: 20, scale: 0.65 },
  lg: { drawing: 32, scale: 1 },
};

const JUMP_MS = 500;
const BUBBLE_MS = 2000;

/**
 * The delay doubles as React key, so no two sparkles may share one.
 */
const SPARKLES = [
  { top: -4, left: -4, animationDelay: "0s" },
  { top: -4, right: -4, animationDelay: "0.3s" },
  { top: "50%", right: -4, animationDelay: "0.6s" },
];

interface PixelDinoProps {
  /** Holds it in the air. */
  isJumping?: boolean;
  /** Gold, a somersault, and sparkles. */
  isVictory?: boolean;
  /** Now and then it jumps by itself. */
  autoJump?: boolean;
  size?: keyof typeof SIZES;
  onClick?: () => void;
  /** What it says when tapped. */
  speechBubble?: string;
  bubblePosition?: "right" | "top";
}

/** The journal's mascot. What a tap means is up to the page that shows it. */
export function PixelDino({
  isJumping = false,
  isVictory = false,
  autoJump = true,
  size = "md",
  onClick,
  speechBubble,
  bubblePosition = "right",
}: PixelDinoProps) {
  const jumpsByItself = useAutoJump(autoJump);
  const [speaks, setSpeaks] = useState(false);
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());
  useEffect(() => {
    const running = timers.current;
    return () => running.forEach(clearTimeout);
  }, []);

  const tap = () => {
    onClick?.();
    if (!speechBubble) return;
    setSpeaks(true);
    timers.current.add(setTimeout(() => setSpeaks(false), BUBBLE_MS));
  };

  const { drawing, scale } = SIZES[size];
  // With `md` the drawing is 20 pixels high in the middle of a box of 60, so 20 are free above it,
  // and the lift of 0.8 × 20 = 16 stays inside.
  const isUp = !isVictory && (isJumping || jumpsByItself);
  const picture = (
    <span
      className={classNames("pixel-dino", isVictory && "pixel-dino--victory")}
      style={isUp ? { transform: `translateY(${-0.8 * drawing}px)` } : undefined}
    >
      <DinoDrawing size={drawing} scale={scale} />
      {isVictory && SPARKLES.map((sparkle) => <i key={sparkle.animationDelay} style={sparkle} />)}
    </span>
  );
  return (
    <span
      className="relative inline-grid place-items-center"
      style={{ width: 3 * drawing, height: 3 * drawing }}
      aria-hidden={onClick ? undefined : true}
    >
      {onClick ? (
        <button type="button" aria-label="Dino" className="grid size-full place-items-center" onClick={tap}>
          {picture}
        </button>
      ) : (
        picture
      )}
      {onClick && speechBubble && (
        <span
          role="status"
          aria-hidden={!speaks}
          className={`pixel-dino__bubble pixel-dino__bubble--${bubblePosition}`}
        >
          {speechBubble}
        </span>
      )}
    </span>
  );
}

/** One jump after two seconds, then one every two to five. */
function useAutoJump(active: boolean): boolean {
  const [up, setUp] = useState(false);
  useEffect(() => {
    if (!active) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const after = (ms: number, action: () => void) => {
      const timer = setTimeout(() => {
        // A timer that has fired leaves the set, so it holds just those the cleanup must stop.
        timers.delete(timer);
        action();
      }, ms);
      timers.add(timer);
    };
    const jump = () => {
      setUp(true);
      after(JUMP_MS, () => setUp(false));
    };
    // The pause is counted from the start of a jump and lasts at least 2000 ms, so a jump of 500
    // ms is over before the next.
    const jumpAgain = () =>
      after(2000 + Math.random() * 3000, () => {
        jump();
        jumpAgain();
      });
    after(2000, jump);
    // Begins where the first jump ends, at 2000 + 500 ms, so the second jump comes 4.5 to 7.5
    // seconds after the start.
    after(2500, jumpAgain);
    return () => {
      timers.forEach(clearTimeout);
      // The timer that would bring it down was just cleared, so a jump under way would leave it in
      // the air.
      setUp(false);
    };
  }, [active]);
  return up;
}

/** What moves is a picture of its own: the graphics chip moves it, and the page isn't drawn anew. */
function DinoDrawing({ size, scale }: { size: number; scale: number }) {
  return (
    <span aria-hidden="true" className="pixel-dino__drawing" style={{ width: size, height: size, scale }}>
      <Layer>
        <rect x="2" y="30" width="8" height="8" />
        <rect x="10" y="22" width="24" height="24" />
        <rect x="34" y="14" width="8" height="16" />
        <rect x="34" y="6" width="16" height="16" />
        <rect className="pixel-dino__eye" x="42" y="10" width="4" height="4" />
        <rect x="50" y="14" width="6" height="4" />
        <rect x="18" y="34" width="4" height="8" />
      </Layer>
      <Layer className="pixel-dino__tail">
        <rect x="2" y="38" width="8" height="8" />
      </Layer>
      <Layer className="pixel-dino__leg">
        <rect x="14" y="46" width="6" height="10" />
      </Layer>
      <Layer className="pixel-dino__leg pixel-dino__leg--back">
        <rect x="24" y="46" width="6" height="10" />
      </Layer>
    </span>
  );
}

/**
 * The layers share one grid of 60 by 60, so parts drawn in separate pictures fit together: the
 * tail at x 2 to 10 meets the body at x 10.
 */
const Layer = (props: ComponentProps<"svg">) => (
  <svg viewBox="0 0 60 60" shapeRendering="crispEdges" {...props} />
);
