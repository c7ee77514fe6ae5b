import { type ReactNode, useEffect, useRef, useState } from "react";

const twoDigits = (n: number) => String(n).padStart(2, "0");

interface Time {
  hours: string;
  minutes: string;
  seconds: string;
  /** "21:04" */
  short: string;
}

export const timeOf = (now: Date): Time => {
  const [hours, minutes, seconds] = [now.getHours(), now.getMinutes(), now.getSeconds()].map(twoDigits);
  return { hours: hours ?? "", minutes: minutes ?? "", seconds: seconds ?? "", short: `${hours}:${minutes}` };
};

const SEGMENTS = "font-['DSEG7_Classic','Courier_New',monospace]";
const PIXELS = "font-['Silkscreen','VT323',monospace]";
const DARK_BOX = "rounded-small bg-[#0c0a0a] px-2.5 py-1";

const RADIUS = 20;
const CIRCLE = 2 * Math.PI * RADIUS;

/** Reaches a new value within 0.3 s. A transition would compute the whole page's styles at every frame. */
function useThreeSteps(value: number): number {
  const [shown, setShown] = useState(value);
  const last = useRef(value);
  useEffect(() => {
    const from = last.current;
    last.current = value;
    const timers = [1, 2, 3].map((step) =>
      setTimeout(() => setShown(from + ((value - from) * step) / 3), step * 100),
    );
    return () => timers.forEach(clearTimeout);
  }, [value]);
  return shown;
}

function Circular({ short, seconds }: Time) {
  const second = Number(seconds);
  const isLast = second >= 58;
  const isFull = second === 0;
  const progress = useThreeSteps(second);
  const ring = { cx: 24, cy: 24, r: RADIUS, fill: "none" };
  return (
    <span className="relative grid size-12 place-items-center">
      <svg viewBox="0 0 48 48" className="absolute inset-0 -rotate-90" aria-hidden="true">
        <defs>
          <linearGradient id="clock-finish" x1="0" y1="0" x2="1" y2="1">
            <stop offset="0%" stopColor="#f97316" />
            <stop offset="25%" stopColor="#ec4899" />
            <stop offset="50%" stopColor="#8b5cf6" />
            <stop offset="75%" stopColor="#06b6d4" />
            <stop offset="100%" stopColor="#22c55e" />
          </linearGradient>
        </defs>
        <circle {...ring} stroke="rgb(148 163 184 / 0.35)" strokeWidth="2" />
        <circle
          {...ring}
          stroke={isLast ? "url(#clock-finish)" : "#f97316"}
          strokeWidth={isLast ? 3 : 2}
          strokeLinecap={isFull ? "butt" : "round"}
          strokeDasharray={CIRCLE}
          strokeDashoffset={CIRCLE * (1 - progress / 60)}
          style={{ filter: isLast ? "drop-shadow(0 0 3px #ec4899)" : undefined }}
        />
        {isFull && (
          <circle
            {...ring}
            stroke="url(#clock-finish)"
            strokeWidth="4"
            className="clock-full-minute"
            style={{ filter: "drop-shadow(0 0 4px #8b5cf6)" }}
          />
        )}
      </svg>
      <span
        className={`font-mono text-[min(var(--text-least),11px)] font-semibold transition duration-300 ${isFull ? "scale-110 text-violet-300 in-data-[theme=light]:text-violet-700" : ""}`}
      >
        {short}
      </span>
    </span>
  );
}

interface ClockStyle {
  id: string;
  name: string;
  draw: (time: Time) => ReactNode;
}

/** In the order of the picker. The last one is the clock of a new device. */
export const CLOCK_STYLES: readonly ClockStyle[] = [
  {
    id: "retro",
    name: "Retro LED",
    draw: ({ short }) => (
      <span
        className={`${DARK_BOX} border border-red-900 font-mono font-bold tracking-[0.15em] text-red-400 [text-shadow:0_0_8px_#ef4444]`}
      >
        {short}
      </span>
    ),
  },
  {
    id: "neon",
    name: "Neon Glow",
    draw: ({ short }) => (
      <span className="font-mono font-bold text-cyan-400 [text-shadow:0_0_10px_#22d3ee] in-data-[theme=light]:text-cyan-700">
        {short}
      </span>
    ),
  },
  {
    id: "pill",
    name: "Pill Badge",
    draw: ({ short }) => (
      <span className="rounded-full bg-slate-800 px-3 py-1 text-label font-semibold text-slate-100 ring-1 ring-slate-600">
        {short}
      </span>
    ),
  },
  {
    id: "segmented",
    name: "Segmented",
    draw: ({ hours, minutes }) => (
      <span className="flex items-center gap-1 font-mono font-semibold text-orange-400">
        <span className="rounded-[6px] bg-slate-900 px-1.5 py-0.5">{hours}</span>
        <span className="text-text-tertiary">:</span>
        <span className="rounded-[6px] bg-slate-900 px-1.5 py-0.5">{minutes}</span>
      </span>
    ),
  },
  {
    id: "outline",
    name: "Outline",
    draw: ({ short }) => (
      <span className="rounded-small border border-text-tertiary px-2.5 py-0.5 font-light tracking-[0.15em]">
        {short}
      </span>
    ),
  },
  {
    id: "mono",
    name: "Mono Code",
    draw: ({ short }) => (
      <span className="rounded-small bg-slate-900 px-2.5 py-1 font-mono text-[17px] tracking-[0.25em] text-amber-400 ring-1 ring-slate-700">
        {short}
      </span>
    ),
  },
  {
    id: "gradient",
    name: "Gradient",
    draw: ({ short }) => (
      <span className="bg-linear-to-r from-orange-500 via-pink-500 to-purple-500 bg-clip-text font-mono text-[17px] font-bold text-transparent">
        {short}
      </span>
    ),
  },
  {
    id: "minimal",
    name: "Minimal",
    draw: ({ short, seconds }) => (
      <span className="font-light tracking-[0.2em] text-text-tertiary">
        {short}:{seconds}
      </span>
    ),
  },
  {
    id: "flip",
    name: "Flip Cards",
    draw: ({ hours, minutes }) => {
      const card = (digit: string | undefined, key: string) => (
        <span
          key={key}
          className="rounded-[5px] bg-linear-to-b from-slate-700 from-50% to-slate-800 to-50% px-1 py-0.5"
        >
          {digit}
        </span>
      );
      return (
        <span className="flex items-center gap-0.5 font-mono font-bold text-white">
          {card(hours[0], "h1")}
          {card(hours[1], "h2")}
          <span className="text-orange-500">:</span>
          {card(minutes[0], "m1")}
          {card(minutes[1], "m2")}
        </span>
      );
    },
  },
  {
    id: "terminal",
    name: "Terminal",
    draw: ({ short, seconds }) => (
      <span className={`${DARK_BOX} border border-green-900 font-mono text-label text-green-400`}>
        <span className="text-green-600">$</span> {short}:{seconds}
      </span>
    ),
  },
  {
    id: "lcd",
    name: "LCD Classic",
    draw: ({ hours, minutes }) => (
      <span
        className={`${SEGMENTS} rounded-small bg-[#1a1a1a] px-2.5 py-1 font-bold text-[#39ff14] [text-shadow:0_0_6px_#39ff14]`}
      >
        {hours}
        <span className="clock-blink">:</span>
        {minutes}
      </span>
    ),
  },
  {
    id: "dotmatrix",
    name: "Dot Matrix",
    draw: ({ short }) => (
      <span
        className={`${PIXELS} flex gap-0.5 rounded-small bg-[#111827] px-2.5 py-1 text-white [text-shadow:0_0_6px_rgb(255_255_255/0.6)]`}
      >
        {Array.from(short, (character, i) => (
          <span key={i}>{character}</span>
        ))}
      </span>
    ),
  },
  {
    id: "casio",
    name: "Casio Retro",
    draw: ({ short }) => (
      <span className="inline-block rounded-small border border-amber-400 bg-amber-100 p-1">
        <span
          className={`${SEGMENTS} block rounded-[4px] bg-[#a8b5a0] px-2 text-label font-bold text-[#2d3a2d]`}
        >
          {short}
        </span>
      </span>
    ),
  },
  { id: "circular", name: "Circular", draw: (time) => <Circular {...time} /> },
];

const DEFAULT_STYLE = "circular";

/** A style that we don't know draws the default one. */
export const findClockStyle = (id: string | null): ClockStyle | undefined =>
  CLOCK_STYLES.find((style) => style.id === id) ?? CLOCK_STYLES.find((style) => style.id === DEFAULT_STYLE);
