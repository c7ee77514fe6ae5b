import type { RankDefinition } from "#/lib/config";
import { classNames } from "#/ui/classNames";
import { isPaleRank } from "./rankColors";

/** The level in a corner of its disc, in the rank's colour. */
export const LevelNumber = ({ level, rank: { id, color } }: { level: number; rank: RankDefinition }) => (
  <span
    className={classNames(
      "absolute -right-1 -bottom-1 grid size-5 place-items-center rounded-full text-[10px] font-bold",
      isPaleRank(id) ? "text-black" : "text-white",
    )}
    style={{ background: color }}
  >
    {level}
  </span>
);
