import {
  cloneElement,
  type ComponentProps,
  type CSSProperties,
  isValidElement,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useRef,
} from "react";
import { useLatest } from "#/lib/useLatest";
import { classNames } from "#/ui/classNames";

interface ShineSweepProps extends ComponentProps<"div"> {
  /** Of the band's middle. */
  color?: string;
  opacity?: number;
  /** Milliseconds before the first sweep. */
  delay?: number;
  /** Milliseconds of one sweep. */
  duration?: number;
  loop?: boolean;
  /** Milliseconds between two sweeps. */
  loopDelay?: number;
  /** Slant in degrees. */
  deg?: number;
  enable?: boolean;
  enableOnHover?: boolean;
  enableOnTap?: boolean;
  /** Puts the band into the one child instead of an element around it. */
  asChild?: boolean;
}

/** A band of light that runs over an element. */
export function ShineSweep({
  color = "currentColor",
  opacity = 0.3,
  delay = 0,
  duration = 1200,
  loop = false,
  loopDelay = 0,
  deg = -15,
  enable = true,
  enableOnHover = false,
  enableOnTap = false,
  asChild = false,
  style,
  className,
  children,
  onMouseEnter,
  onMouseLeave,
  onPointerDown,
  ...attributes
}: ShineSweepProps) {
  const mode = !enable ? "off" : enableOnHover ? "hover" : enableOnTap ? "tap" : "always";
  const { band, sweep, setIsOver } = useSweep({ mode, delay, duration, loop, loopDelay, deg });

  const child = isValidElement<ComponentProps<"div">>(children) ? children : null;
  if (asChild && !child) return null;
  const own = asChild && child ? child.props : {};

  const shared = {
    ...attributes,
    className: classNames(own.className, className),
    style: { ...own.style, ...style, position: "relative", overflow: "hidden" } satisfies CSSProperties,
    onMouseEnter: (event: MouseEvent<HTMLDivElement>) => {
      own.onMouseEnter?.(event);
      onMouseEnter?.(event);
      setIsOver(true);
      if (mode === "hover") sweep(delay);
    },
    onMouseLeave: (event: MouseEvent<HTMLDivElement>) => {
      own.onMouseLeave?.(event);
      onMouseLeave?.(event);
      setIsOver(false);
    },
    onPointerDown: (event: PointerEvent<HTMLDivElement>) => {
      own.onPointerDown?.(event);
      onPointerDown?.(event);
      if (mode === "tap") sweep(delay);
    },
  };
  const light = mode !== "off" && (
    <span
      ref={band}
      aria-hidden="true"
      style={{
        ...style,
        position: "absolute",
        inset: 0,
        pointerEvents: "none",
        opacity,
        background: `linear-gradient(90deg, transparent, ${color}, transparent)`,
        transform: bandAt(-100, deg),
      }}
    />
  );
  const content = (
    <>
      {asChild ? own.children : children}
      {light}
    </>
  );
  return asChild && child ? cloneElement(child, shared, content) : <div {...shared}>{content}</div>;
}

const bandAt = (percent: number, deg: number) => `translateX(${percent}%) skewX(${deg}deg)`;

interface SweepOptions {
  mode: "off" | "always" | "hover" | "tap";
  delay: number;
  duration: number;
  loop: boolean;
  loopDelay: number;
  deg: number;
}

function useSweep(options: SweepOptions) {
  const band = useRef<HTMLSpanElement>(null);
  const latest = useLatest(options);
  const isOver = useRef(false);
  const restart = useRef<ReturnType<typeof setTimeout>>(undefined);
  const { mode } = options;

  const sweep = useRef((delay: number) => {
    clearTimeout(restart.current);
    if (matchMedia("(prefers-reduced-motion: reduce)").matches) return;
    const { duration, deg } = latest.current;
    const run = band.current?.animate(
      { transform: [bandAt(-100, deg), bandAt(100, deg)] },
      { duration, delay, easing: "cubic-bezier(0.4, 0, 0.2, 1)", fill: "forwards" },
    );
    if (!run) return;
    run.onfinish = () => {
      const { mode, loop, loopDelay } = latest.current;
      const isRepeated = loop && (mode === "always" || (mode === "hover" && isOver.current));
      // A single sweep by itself stays where it ended; every other one goes back to its start.
      if (isRepeated || mode !== "always") run.cancel();
      if (isRepeated) restart.current = setTimeout(() => sweep.current(0), loopDelay);
    };
  });

  useEffect(() => {
    if (mode === "always") sweep.current(latest.current.delay);
    return () => {
      clearTimeout(restart.current);
      // oxlint-disable-next-line react/exhaustive-deps -- the band of this moment is the one to park
      for (const animation of band.current?.getAnimations() ?? []) animation.cancel();
    };
  }, [mode, latest]);

  return {
    band,
    sweep: (delay: number) => sweep.current(delay),
    setIsOver: (over: boolean) => {
      isOver.current = over;
      if (!over && mode === "hover") clearTimeout(restart.current);
    },
  };
}
