import { type CSSProperties, useId } from "react";
import "./seasons.css";

const HEART =
  "M12 20.6C5.2 15.9 2.6 12.3 2.6 8.5a5.1 5.1 0 0 1 9.4-2.8 5.1 5.1 0 0 1 9.4 2.8c0 3.8-2.6 7.4-9.4 12.1Z";

interface QuilletIconProps {
  className?: string;
  /** In pixels. */
  size?: number;
  animated?: boolean;
}

/** The currency's coloured icon. */
export function QuilletIcon({ className = "", size = 16, animated = false }: QuilletIconProps) {
  const gradient = useId();
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 24 24"
      width={size}
      height={size}
      className={`shrink-0 ${animated ? "quillet-pulse" : ""} ${className}`}
    >
      <linearGradient id={gradient} x1="0" y1="0" x2="1" y2="1">
        <stop offset="0" stopColor="#f472b6" />
        <stop offset="0.5" stopColor="#ec4899" />
        <stop offset="1" stopColor="#db2777" />
      </linearGradient>
      <path d={HEART} fill={`url(#${gradient})`} stroke="#be185d" strokeWidth="0.5" />
      <circle cx="9" cy="8" r="1.5" fill="#fff" opacity="0.6" />
    </svg>
  );
}

/** The same heart in the colour of the text around it. */
export const QuilletGlyph = ({ className, style }: { className: string; style?: CSSProperties }) => (
  <svg aria-hidden="true" viewBox="0 0 24 24" className={className} style={style}>
    <path d={HEART} fill="currentColor" />
    <circle cx="12" cy="8.6" r="1.6" fill="#fff" opacity="0.6" />
  </svg>
);
