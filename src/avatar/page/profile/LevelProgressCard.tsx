import "./levelCard.css";
import { type LevelValue, useLevel } from "#/achievements/level/context";
import { LevelNumber } from "#/achievements/level/LevelNumber";
import { rankName } from "#/achievements/level/levels";
import { getRankAccentColor, getRankBadgeBackground, isPaleRank } from "#/achievements/level/rankColors";
import { RankIcon } from "#/achievements/level/RankIcon";
import { useTheme } from "#/frame/theme/context";
import { useLanguage } from "#/i18n/context";
import { getRankForLevel } from "#/lib/config";
import { colon, localeOf } from "#/lib/text";
import { classNames } from "#/ui/classNames";

interface LevelProgressCardProps {
  variant?: "full" | "compact" | "minimal";
  className?: string;
}

/** Level, rank, and how far it is to the next one. */
export function LevelProgressCard({ variant = "full", className }: LevelProgressCardProps) {
  const level = useLevel();
  const isLight = useTheme().themeId === "light";
  if (level.isLoading) {
    return <div className={classNames("h-16 animate-pulse rounded-control bg-white/10", className)} />;
  }
  const Variant = { full: FullCard, compact: CompactRow, minimal: MinimalRow }[variant];
  return <Variant level={level} isLight={isLight} className={className} />;
}

interface VariantProps {
  level: LevelValue;
  isLight: boolean;
  className: string | undefined;
}

function FullCard({ level, isLight, className }: VariantProps) {
  const { lang, t } = useLanguage();
  const { currentLevel, currentXP, totalXP, xpNeededForNextLevel, xpProgressPercent, currentRank } = level;
  const { id, color, minLevel, maxLevel } = currentRank;
  const count = (value: number) => value.toLocaleString(localeOf(lang));
  const isOnDark = isLight && isPaleRank(id);
  const range = minLevel === maxLevel ? t("level.maxLevel") : `${minLevel}-${maxLevel}`;
  const next = currentLevel + 1;

  return (
    <section className={classNames("relative", className)}>
      <div
        aria-hidden="true"
        className="absolute inset-4 rounded-card opacity-20 blur-2xl"
        style={{ background: color }}
      />
      <div
        className="relative flex flex-col gap-4 rounded-card border p-5 backdrop-blur-md sm:p-6"
        style={{
          background: isLight ? "rgb(255 255 255 / 0.9)" : "rgb(0 0 0 / 0.4)",
          borderColor: isLight ? "#e5e7eb" : `${color}40`,
        }}
      >
        <div className="flex items-center justify-center gap-4">
          <span
            className="size-20 shrink-0 rounded-card border-2"
            style={{ background: getRankBadgeBackground(id, color, isLight), borderColor: color }}
          >
            <RankIcon rankId={id} color={color} size="medium" />
          </span>
          <div className="min-w-0">
            <h2
              className="flex flex-wrap items-baseline gap-x-2 text-page font-bold"
              style={{ color: isLight ? "#1f2937" : color }}
            >
              {t("level.level")} {currentLevel}
              <span className="text-label font-normal text-text-secondary">({count(totalXP)} XP)</span>
            </h2>
            <p className="font-semibold" style={{ color: isLight ? "#374151" : color }}>
              {rankName(currentRank, lang)}
            </p>
          </div>
        </div>
        <span
          className="self-center rounded-full border px-3 py-0.5 text-small font-semibold tabular-nums"
          style={{
            // On white a rank's colour alone is too pale for small figures.
            color: isLight && !isOnDark ? `color-mix(in oklab, ${color} 60%, black)` : color,
            background: isOnDark ? "#1f2937" : `${color}20`,
            borderColor: isOnDark ? `${color}80` : `${color}40`,
          }}
        >
          {maxLevel === Infinity ? `${minLevel}+` : range}
        </span>
        <div>
          <p className="mb-2 flex flex-wrap justify-between gap-x-4 text-label">
            <span className="text-text-secondary">{t("level.progressToNextLevel")}</span>
            <span className="font-semibold tabular-nums">
              {count(currentXP)} / {count(xpNeededForNextLevel)} {t("level.xp")}
            </span>
          </p>
          <div
            role="progressbar"
            aria-label={t("level.progressToNextLevel")}
            aria-valuenow={Math.round(xpProgressPercent)}
            aria-valuemin={0}
            aria-valuemax={100}
            className={classNames(
              "relative h-[max(12px,var(--base-font-size))] overflow-hidden rounded-full",
              isLight ? "border border-gray-300 bg-gray-200" : "bg-white/5",
            )}
          >
            <Fill level={level} isLight={isLight} className="level-fill level-fill--shining" />
            <span
              className={classNames(
                "absolute inset-0 grid place-items-center text-least leading-none font-bold",
                isLight ? "level-percent--light" : "level-percent",
              )}
            >
              {Math.round(xpProgressPercent)}%
            </span>
          </div>
        </div>
        <p className="flex flex-wrap justify-between gap-x-4 border-t border-line pt-3 text-label text-text-secondary">
          <span>
            {count(xpNeededForNextLevel - currentXP)} {t("level.xp")} {t("level.remaining")}
          </span>
          <span>
            {next > maxLevel
              ? `${t("level.nextRank")}${colon(lang)} ${rankName(getRankForLevel(next), lang)}`
              : `${t("level.nextLevel")}${colon(lang)} ${next}`}
          </span>
        </p>
      </div>
    </section>
  );
}

function CompactRow({ level, isLight, className }: VariantProps) {
  const { t } = useLanguage();
  const { currentLevel, currentXP, xpNeededForNextLevel, currentRank } = level;
  return (
    <div className={classNames("flex items-center gap-3", className)}>
      <span className="relative size-12 shrink-0">
        <RankDisc level={level} isLight={isLight} size="medium" />
        <LevelNumber level={currentLevel} rank={currentRank} />
      </span>
      <div className="min-w-30 grow text-small">
        <p className="mb-1 flex justify-between gap-2 tabular-nums">
          <span>
            {currentXP} {t("level.xp")}
          </span>
          <span>
            {xpNeededForNextLevel} {t("level.xp")}
          </span>
        </p>
        <div
          className={classNames("h-2 overflow-hidden rounded-full", isLight ? "bg-gray-200" : "bg-white/10")}
        >
          <Fill level={level} isLight={isLight} className="level-fill level-fill--quick" />
        </div>
      </div>
    </div>
  );
}

function MinimalRow({ level, isLight, className }: VariantProps) {
  const { lang, t } = useLanguage();
  return (
    <div className={classNames("flex items-center gap-2", className)}>
      <span className="size-10 shrink-0">
        <RankDisc level={level} isLight={isLight} size="small" />
      </span>
      <div className="leading-tight">
        <p className="text-[12px] font-semibold">
          {t("level.level")} {level.currentLevel}
        </p>
        <p className="text-least text-text-secondary">{rankName(level.currentRank, lang)}</p>
      </div>
    </div>
  );
}

interface PartProps {
  level: LevelValue;
  isLight: boolean;
}

function RankDisc({ level, isLight, size }: PartProps & { size: "small" | "medium" }) {
  const { id, color } = level.currentRank;
  return (
    <span
      className="block size-full rounded-full border-2"
      style={{ background: getRankBadgeBackground(id, color, isLight), borderColor: color }}
    >
      <RankIcon rankId={id} color={color} size={size} />
    </span>
  );
}

function Fill({ level, isLight, className }: PartProps & { className: string }) {
  const { id, color } = level.currentRank;
  const accent = getRankAccentColor(id, color, isLight);
  return (
    <div
      className={className}
      style={{
        width: `${level.xpProgressPercent}%`,
        background: `linear-gradient(90deg, ${accent}, ${accent}CC)`,
      }}
    />
  );
}
