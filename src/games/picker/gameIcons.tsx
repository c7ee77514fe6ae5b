import type { ReactNode } from "react";

const Picture = ({ children }: { children: ReactNode }) => (
  <svg viewBox="0 0 48 48" aria-hidden="true" className="size-14">
    {children}
  </svg>
);

const square = (x: number, y: number, size: number, fill: string, radius = 2.5) => (
  <rect key={`${x}-${y}`} x={x} y={y} width={size} height={size} rx={radius} fill={fill} />
);

const BLOCKS: [x: number, y: number, fill: string][] = [
  [6, 33, "#3b82f6"],
  [15, 33, "#3b82f6"],
  [24, 33, "#22c55e"],
  [33, 33, "#f59e0b"],
  [6, 24, "#3b82f6"],
  [33, 24, "#f59e0b"],
  [15, 6, "#a855f7"],
  [24, 6, "#a855f7"],
  [24, 15, "#a855f7"],
];

const ANTS = [
  { x: 14, y: 34, turn: 35 },
  { x: 26, y: 24, turn: 50 },
  { x: 37, y: 11, turn: 40 },
];

/** A small picture of each game's board. */
export const GAME_ICONS = {
  snake: (
    <Picture>
      <path
        d="M9 38h18a6 6 0 0 0 6-6v-2a6 6 0 0 0-6-6h-8a6 6 0 0 1-6-6v-2a6 6 0 0 1 6-6h9"
        fill="none"
        stroke="#22c55e"
        strokeWidth="7"
        strokeLinecap="round"
      />
      <circle cx="28" cy="8.6" r="1.3" fill="#052e16" />
      <circle cx="39" cy="12" r="4" fill="#ef4444" />
    </Picture>
  ),
  ticTacToe: (
    <Picture>
      <path d="M18 7v34M30 7v34M7 18h34M7 30h34" stroke="#94a3b8" strokeWidth="2.5" strokeLinecap="round" />
      <path
        d="m9.5 9.5 5 5m0-5-5 5m19 19 5 5m0-5-5 5"
        stroke="#3b82f6"
        strokeWidth="3"
        strokeLinecap="round"
      />
      <circle cx="24" cy="24" r="3.5" fill="none" stroke="#ef4444" strokeWidth="3" />
    </Picture>
  ),
  game2048: (
    <Picture>
      {square(6, 6, 17, "#f59e0b", 4)}
      {square(25, 6, 17, "#f97316", 4)}
      {square(6, 25, 17, "#ef4444", 4)}
      {square(25, 25, 17, "#a855f7", 4)}
      {["2", "0", "4", "8"].map((digit, i) => (
        <text
          key={digit}
          x={14.5 + (i % 2) * 19}
          y={19 + Math.floor(i / 2) * 19}
          textAnchor="middle"
          fontSize="12"
          fontWeight="700"
          fill="#fff"
        >
          {digit}
        </text>
      ))}
    </Picture>
  ),
  sudoku: (
    <Picture>
      <rect x="7" y="7" width="34" height="34" rx="5" fill="none" stroke="#f59e0b" strokeWidth="2.5" />
      <path d="M18.3 7v34M29.7 7v34M7 18.300h34M7 29.700h34" stroke="#f59e0b" strokeWidth="1.5" />
      {[
        ["5", 12.7, 16.5],
        ["3", 35.3, 16.5],
        ["7", 24, 27.8],
        ["1", 12.7, 39],
        ["9", 35.3, 39],
      ].map(([digit, x, y]) => (
        <text key={digit} x={x} y={y} textAnchor="middle" fontSize="9.5" fontWeight="700" fill="currentColor">
          {digit}
        </text>
      ))}
    </Picture>
  ),
  stackAttack: <Picture>{BLOCKS.map(([x, y, fill]) => square(x, y, 8.4, fill))}</Picture>,
  antSim: (
    <Picture>
      <path
        d="M6 42C16 34 22 30 28 20S38 8 43 5"
        fill="none"
        stroke="#f59e0b"
        strokeWidth="2"
        strokeDasharray="2 4"
      />
      {ANTS.map(({ x, y, turn }) => (
        <g key={x} transform={`translate(${x} ${y}) rotate(${turn})`} fill="#b45309" stroke="#b45309">
          <path d="M-4-3-1 0l-3 3M0-4v8M4-3 1 0l3 3" fill="none" strokeWidth="1" strokeLinecap="round" />
          <ellipse cy="4" rx="2.2" ry="3" />
          <circle r="1.5" />
          <circle cy="-3.5" r="1.8" />
        </g>
      ))}
    </Picture>
  ),
  gotchi: (
    <Picture>
      <path d="M24 4c10 0 16 13 16 23a16 16 0 0 1-32 0C8 17 14 4 24 4z" fill="#ec4899" />
      <rect x="14" y="15" width="20" height="16" rx="4" fill="#dcfce7" />
      <path
        d="M20 21v2M28 21v2M21 26.500q3 2.5 6 0"
        stroke="#166534"
        strokeWidth="2"
        strokeLinecap="round"
        fill="none"
      />
      {[17, 24, 31].map((x) => (
        <circle key={x} cx={x} cy="37" r="1.9" fill="#fff" />
      ))}
    </Picture>
  ),
};
