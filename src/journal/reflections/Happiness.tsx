import { ChevronsDown, ChevronsUp, Minus } from "lucide-react";
import { useTheme } from "#/frame/theme/context";
import { useLanguage } from "#/i18n/context";
import { colon } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { GoldStar } from "./GoldStar";
import type { WeeklyReflectionContent } from "./reflectionContent";
import { asTextColor, happinessBox, scoreColor } from "./scores";
import { useWeeklyTexts } from "./texts";

function Bar({ score, color }: { score: number; color: string }) {
  return (
    <div className="h-2 overflow-hidden rounded-full bg-field">
      <div className="h-full rounded-full" style={{ width: `${score * 10}%`, background: color }} />
    </div>
  );
}

const Reason = ({ text }: { text: string }) =>
  text.trim() ? <p className="mt-4 whitespace-pre-wrap wrap-anywhere">{text}</p> : null;

/** The desktop's look at a week's happiness. */
export function HappinessCard({ score, reason }: { score: number; reason: string }) {
  const texts = useWeeklyTexts();
  const { background, color, outline, bar } = happinessBox(score, useTheme().themeId === "light");
  const isTen = score === 10;
  return (
    <>
      <div className="flex items-center gap-5">
        <span
          className={classNames(
            "relative grid size-18 shrink-0 place-items-center rounded-control text-page font-bold tabular-nums",
            isTen && "rainbow-ring",
          )}
          style={{
            background,
            color: asTextColor(color),
            boxShadow: isTen ? undefined : `inset 0 0 0 1px ${outline}`,
          }}
        >
          {score}
          {isTen && <GoldStar />}
        </span>
        <div className="grow">
          <p className="mb-2 text-text-secondary">{texts.ofTen}</p>
          <Bar score={score} color={bar} />
        </div>
      </div>
      <Reason text={reason} />
    </>
  );
}

/** The phone's: beside the score of the week before. */
export function PhoneScoreCard({ content, before }: { content: WeeklyReflectionContent; before: number }) {
  const { lang } = useLanguage();
  const texts = useWeeklyTexts();
  const { happinessRating: score, happinessReason } = content;
  const color = scoreColor(score, useTheme().themeId === "light");
  const isTen = score === 10;
  return (
    <section className="card p-5">
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <span
          className={classNames(
            "relative text-figure font-bold tabular-nums",
            isTen && "rainbow-ring rounded-card px-3 py-1",
          )}
          style={{ color: asTextColor(color) }}
        >
          {score}
          {isTen && <GoldStar />}
        </span>
        <span className="grow text-text-secondary">{texts.ofTen}</span>
        {before > 0 && (
          <div className="grid justify-items-end gap-1.5">
            <span className="rounded-full bg-field px-3 py-1 text-small text-text-secondary">
              {texts.lastWeek}
              {colon(lang)} {before}
            </span>
            <Difference by={score - before} />
          </div>
        )}
      </div>
      <Bar score={score} color={color} />
      <Reason text={happinessReason} />
    </section>
  );
}

function Difference({ by }: { by: number }) {
  if (by === 0) return <Minus aria-label="±0" className="size-5 text-text-tertiary" />;
  const Icon = by > 0 ? ChevronsUp : ChevronsDown;
  return (
    <span
      className={classNames(
        "flex items-center gap-1 font-semibold tabular-nums",
        by > 0
          ? "text-green-400 in-data-[theme=light]:text-green-700"
          : "text-red-400 in-data-[theme=light]:text-red-700",
      )}
    >
      <Icon aria-hidden="true" className="size-5" />
      {by > 0 ? "+" : "−"}
      {Math.abs(by)}
    </span>
  );
}
