import { PixelDino } from "#/frame/dino/PixelDino";

/** What stands in the way, at which percent of the download. */
const OBSTACLES = [
  { at: 25, look: "h-3.5 w-2 bg-success" },
  { at: 50, look: "h-2 w-4 bg-text-tertiary" },
  { at: 75, look: "h-3.5 w-2 bg-success" },
];

/** A dinosaur that walks as far as the download has come, and jumps what stands in its way. */
export function Course({ percent }: { percent: number }) {
  return (
    <div aria-hidden="true" className="relative h-16 w-full overflow-hidden border-b-2 border-line">
      {OBSTACLES.map(({ at, look }) => (
        <span key={at} className={`absolute bottom-0 rounded-t-xs ${look}`} style={{ left: `${at}%` }} />
      ))}
      {/* The dinosaur stands in the middle of a box that is meant for fingers. */}
      <span
        className="absolute -bottom-6 transition-[left] duration-200"
        style={{ left: `${Math.min(percent * 0.85, 85)}%` }}
      >
        <PixelDino
          isJumping={OBSTACLES.some(({ at }) => Math.abs(percent - at) <= 1)}
          isVictory={percent >= 99}
        />
      </span>
    </div>
  );
}
