import { classNames } from "#/ui/classNames";

const LOOKS: Record<number, string> = {
  2: "bg-slate-200 text-slate-800",
  4: "bg-slate-300 text-slate-800",
  8: "bg-orange-500 text-white",
  16: "bg-orange-600 text-white",
  32: "bg-red-600 text-white",
  64: "bg-red-800 text-white",
  128: "bg-yellow-600 text-white",
  256: "bg-yellow-700 text-white",
  512: "bg-linear-to-br from-yellow-600 to-amber-700 text-white",
  1024: "bg-amber-700 text-white",
  2048: "bg-purple-600 text-white shadow-[0_0_24px_#a855f7]",
};

function sizeOf(value: number): string {
  if (value >= 1024) return "tile--small";
  return value >= 128 ? "tile--medium" : "";
}

/** An empty cell, or a tile that grows into it. */
export const Tile = ({ value }: { value: number }) => (
  <div className="tile-cell">
    {value > 0 && (
      <span className={classNames("tile", LOOKS[value] ?? "bg-purple-900 text-white", sizeOf(value))}>
        {value}
      </span>
    )}
  </div>
);
