/*
 * Shows an amount with an optional icon and, if animate is set, lets a "+n" rise for a while when
 * it grows. The growth is found by comparing the amount with the one last rendered, so the first
 * amount and any decrease pass without celebration.
 */
import { useEffect, useState } from "react";
import { classNames } from "#/ui/classNames";
import { QuilletIcon } from "../QuilletIcon";
import "./shop.css";

const SIZES = {
  sm: { icon: 14, text: "text-label" },
  md: { icon: 18, text: "text-body" },
  lg: { icon: 24, text: "text-title" },
};
const RISE_MS = 1500;

interface QuilletAmountProps {
  amount: number;
  size?: keyof typeof SIZES;
  showIcon?: boolean;
  className?: string;
  /** Celebrates whatever is added. */
  animate?: boolean;
}

/** So many Quillets. */
export function QuilletAmount({
  amount,
  size = "md",
  showIcon = true,
  className,
  animate = false,
}: QuilletAmountProps) {
  const [known, setKnown] = useState(amount);
  const [rise, setRise] = useState<{ by: number; number: number }>();
  // Setting state while rendering makes React render again at once; known then equals amount,
  // which ends the repetition.
  if (amount !== known) {
    setKnown(amount);
    // From 100 to 150 this gives +50. The number goes into the keys below, so a further rise
    // mounts new elements and their animations start over.
    if (animate && amount > known) setRise({ by: amount - known, number: (rise?.number ?? 0) + 1 });
  }
  useEffect(() => {
    if (!rise) return;
    // A new rise clears the former timer and so stays for its full 1500 ms.
    const timer = setTimeout(() => setRise(undefined), RISE_MS);
    return () => clearTimeout(timer);
  }, [rise]);

  const { icon, text } = SIZES[size];
  return (
    <span
      className={classNames(
        "relative inline-flex items-center gap-1 font-bold tabular-nums",
        "text-pink-400 in-data-[theme=light]:text-pink-700",
        text,
        className,
      )}
    >
      {showIcon && (
        <span key={`icon-${rise?.number}`} className={classNames("flex", rise && "quillet-pop")}>
          <QuilletIcon size={icon} />
        </span>
      )}
      <span key={`figure-${rise?.number}`} className={classNames(rise && "quillet-swell")}>
        {amount.toLocaleString()}
      </span>
      {rise && (
        <span
          key={rise.number}
          aria-hidden="true"
          className="quillet-rise absolute left-full ml-2.5 text-small"
        >
          +{rise.by.toLocaleString()}
        </span>
      )}
    </span>
  );
}
