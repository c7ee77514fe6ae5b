import { Crown, Medal } from "lucide-react";
import { motion } from "motion/react";
import type { ReactNode } from "react";
import { countryFlagEmoji } from "#/account/leaderboardCountries";
import { classNames } from "#/ui/classNames";

const MEDALS = [
  "bg-linear-to-br from-amber-300 to-amber-600",
  "bg-linear-to-br from-slate-300 to-slate-500",
  "bg-linear-to-br from-orange-400 to-orange-800",
];

/** Gold, silver, bronze, and a plain number for everybody else. */
export function LeaderboardRankBadge({ rank }: { rank: number }) {
  const medal = MEDALS[rank - 1];
  const Icon = rank === 1 ? Crown : Medal;
  return (
    <span
      className={classNames(
        "grid size-9 shrink-0 place-items-center rounded-full text-white",
        medal ?? "bg-slate-700 text-tiny font-semibold tabular-nums",
      )}
    >
      {medal ? <Icon aria-label={`#${rank}`} className="size-4.5" /> : `#${rank}`}
    </span>
  );
}

const FIGURES = [
  "text-amber-400 in-data-[theme=light]:text-amber-700",
  "text-slate-300 in-data-[theme=light]:text-slate-600",
  "text-orange-400 in-data-[theme=light]:text-orange-800",
];

interface RowProps {
  rank: number;
  index: number;
  name: string;
  /** Without one the row has no flag; an unknown one shows the globe. */
  country?: string | undefined;
  /** "(You)", on the reader's own row. */
  you?: string | undefined;
  details?: ReactNode;
  figure: number;
  unit: string;
}

/** One place of a board. */
export function Row({ rank, index, name, country, you, details, figure, unit }: RowProps) {
  return (
    <motion.li
      initial={{ opacity: 0, x: -16 }}
      animate={{ opacity: 1, x: 0 }}
      exit={{ opacity: 0, x: 16 }}
      // The last of a hundred rows isn't kept waiting.
      transition={{ duration: 0.2, delay: Math.min(index, 20) * 0.02 }}
      className={classNames(
        "flex min-h-14 items-center gap-2.5 rounded-control px-2.5 py-2 sm:gap-3 sm:px-3",
        you ? "bg-accent-muted outline outline-accent-text/50" : "odd:bg-field",
      )}
    >
      <LeaderboardRankBadge rank={rank} />
      <div className="min-w-0 grow">
        <p className="wrap-anywhere">
          {country !== undefined && (
            <span aria-hidden="true" className="mr-2 font-emoji">
              {countryFlagEmoji(country)}
            </span>
          )}
          <span className="font-semibold">{name}</span>{" "}
          {you && <span className="ml-1 text-label text-accent-text">{you}</span>}
        </p>
        {details && <p className="text-tiny text-text-secondary tabular-nums sm:text-small">{details}</p>}
      </div>
      <p className="shrink-0 text-right">
        <strong className={classNames("block font-semibold tabular-nums", FIGURES[rank - 1])}>
          {figure.toLocaleString()}
        </strong>
        <span className="block text-small text-text-secondary">{unit}</span>
      </p>
    </motion.li>
  );
}
