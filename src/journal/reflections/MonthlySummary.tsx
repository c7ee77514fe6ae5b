import { ChevronDown, ChevronUp } from "lucide-react";
import type { CSSProperties } from "react";
import { useTheme } from "#/frame/theme/context";
import { useLanguage } from "#/i18n/context";
import { localeOf } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import {
  areasOf,
  averageOf,
  labelOf,
  REFLECTION_CATEGORIES,
  REFLECTION_CATEGORY_GROUPS,
  type ReflectionCategory,
} from "./areas";
import { Change } from "./Change";
import { GoldStar } from "./GoldStar";
import { asTextColor, scoreTierStyle } from "./scores";
import { useMonthlyTexts } from "./texts";

type Ratings = Readonly<Record<string, number>>;

/** One row for each group where there is room. */
const COLUMNS: Record<number, string> = {
  4: "sm:grid-cols-4",
  5: "sm:grid-cols-5",
  6: "sm:grid-cols-4 lg:grid-cols-6",
};

interface MonthlySummaryProps {
  ratings: Ratings;
  before?: Ratings;
}

/** A written check: the month at a glance. */
export function MonthlySummary({ ratings, before = {} }: MonthlySummaryProps) {
  const { lang } = useLanguage();
  return (
    <div className="grid gap-8">
      <MonthlyAverageCard ratings={ratings} before={before} />
      {REFLECTION_CATEGORY_GROUPS.map((group, row) => (
        <section
          key={group.key}
          className="reflection-enter"
          style={{ "--delay": `${row * 80}ms` } as CSSProperties}
        >
          <h2 className="eyebrow mb-3 flex items-center gap-4 after:h-px after:grow after:bg-line">
            {labelOf(group, lang)}
          </h2>
          <ul className={classNames("grid grid-cols-2 gap-3", COLUMNS[group.categories.length])}>
            {areasOf(group).map((area, at) => (
              <MonthlyAreaTile
                key={area.key}
                area={area}
                score={ratings[area.key] ?? 0}
                before={before[area.key] ?? 0}
                delay={row * 80 + at * 30}
              />
            ))}
          </ul>
        </section>
      ))}
    </div>
  );
}

function MonthlyAverageCard({ ratings, before }: Required<MonthlySummaryProps>) {
  const { lang } = useLanguage();
  const texts = useMonthlyTexts();
  const figures = averageOf(ratings, before);
  if (!figures) return null;
  const { average, change, rated } = figures;
  return (
    <section className="card reflection-enter flex flex-wrap items-center gap-x-5 gap-y-1 p-5">
      <p className="text-figure font-bold tabular-nums">
        {average.toLocaleString(localeOf(lang), { minimumFractionDigits: 1, maximumFractionDigits: 1 })}
      </p>
      <div>
        <p className="flex items-center gap-3 text-title font-semibold">
          {texts.average}
          {change !== 0 && (
            <span className="rounded-full bg-field px-3 py-1 text-label">
              <Change isSpaced by={change} />
            </span>
          )}
        </p>
        <p className="text-text-secondary">
          {rated} / {REFLECTION_CATEGORIES.length} {texts.rated}
        </p>
      </div>
    </section>
  );
}

interface MonthlyAreaTileProps {
  area: ReflectionCategory;
  score: number;
  before: number;
  delay: number;
}

function MonthlyAreaTile({ area, score, before, delay }: MonthlyAreaTileProps) {
  const { lang } = useLanguage();
  const isLight = useTheme().themeId === "light";
  const { ring, glow, textColor, gradientFrom, gradientTo } = scoreTierStyle(score, isLight);
  const isTen = score === 10;
  return (
    <li
      className={classNames(
        "reflection-enter relative flex min-h-28 flex-col rounded-control px-2 py-3",
        isTen && "rainbow-ring",
      )}
      style={
        {
          "--delay": `${delay}ms`,
          background: `linear-gradient(160deg, ${gradientFrom}, ${gradientTo}), var(--card)`,
          boxShadow: isTen ? undefined : `inset 0 0 0 1px ${ring}, ${glow === "none" ? "0 0 #0000" : glow}`,
        } as CSSProperties
      }
    >
      {isTen && <GoldStar />}
      <span
        className="hyphens-auto text-label font-semibold text-text-tertiary wrap-anywhere"
        style={score > 0 ? { color: asTextColor(textColor) } : undefined}
      >
        {labelOf(area, lang)}
      </span>
      <span className="mt-auto flex items-baseline gap-2 pt-2">
        <span
          className={classNames(
            "text-page font-bold text-text-tertiary tabular-nums",
            isTen &&
              "bg-linear-to-r from-[#fbbf24] via-[#f59e0b] to-[#fbbf24] bg-clip-text text-transparent in-data-[theme=light]:from-[#b45309] in-data-[theme=light]:via-[#d97706] in-data-[theme=light]:to-[#b45309]",
          )}
          style={score > 0 && !isTen ? { color: asTextColor(textColor) } : undefined}
        >
          {score || "—"}
        </span>
        {score > 0 && before > 0 && <Trend change={score - before} />}
      </span>
    </li>
  );
}

function Trend({ change }: { change: number }) {
  if (change === 0) return <span className="text-label text-text-tertiary">—</span>;
  const Icon = change > 0 ? ChevronUp : ChevronDown;
  return (
    <span
      className={classNames(
        "flex items-center text-label font-semibold tabular-nums",
        change > 0
          ? "text-green-400 in-data-[theme=light]:text-green-700"
          : "text-red-400 in-data-[theme=light]:text-red-700",
      )}
    >
      <Icon aria-label={change > 0 ? "+" : "−"} className="size-4" />
      {Math.abs(change)}
    </span>
  );
}
