import { LockKeyhole, Sparkles } from "lucide-react";
import { localeOf, pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { AchievementDefinition } from "../catalogue/definition";
import { RARITY_COLORS, RARITY_LABELS, toneStyle } from "../catalogue/rarity";
import { CATEGORY_ICONS } from "./grid";
import type { AchievementsPageTexts } from "./texts";

const SECRET_COLOR = "#A855F7";
/** The cards come in one after another, as far as a window shows them. */
const LAST_DELAYED = 30;

interface AchievementCardProps {
  achievement: AchievementDefinition;
  /** Absent while it is locked. */
  unlockedAt: string | undefined;
  texts: AchievementsPageTexts;
  lang: string;
  /** Its place in the grid. */
  index: number;
}

export function AchievementCard({ achievement, unlockedAt, texts, lang, index }: AchievementCardProps) {
  const { icon, title, description, points, category, rarity, hidden } = achievement;
  const isLocked = unlockedAt === undefined;
  const isSecret = isLocked && hidden === true;
  return (
    <li
      className={classNames("achievement-card", isLocked && "achievement-card--locked")}
      style={{
        ...toneStyle(isSecret ? SECRET_COLOR : RARITY_COLORS[rarity]),
        animationDelay: `${Math.min(index, LAST_DELAYED) * 0.02}s`,
      }}
    >
      <div className="flex items-center gap-3.5">
        <span aria-hidden="true" className="achievement-card__icon font-emoji">
          <span>{icon}</span>
          {isLocked && <i>{isSecret ? <Sparkles /> : <LockKeyhole />}</i>}
        </span>
        <div className="min-w-0">
          <h2 className="text-body leading-snug font-semibold wrap-anywhere">
            {isSecret ? "???" : pick(lang, title)}
          </h2>
          <p className="mt-1.5 flex flex-wrap items-center gap-x-2.5 gap-y-1">
            <span className="rarity-badge">{pick(lang, RARITY_LABELS)[rarity]}</span>
            <span className="text-small font-semibold text-text-secondary">
              +{points} {texts.pointsShort}
            </span>
          </p>
        </div>
      </div>
      <p className="mt-3 text-label sm:line-clamp-2 text-text-secondary">
        {isSecret ? "???" : pick(lang, description)}
      </p>
      <p className="mt-auto flex items-center justify-between gap-3 pt-3 text-small text-text-secondary">
        <span>
          <span aria-hidden="true" className="font-emoji">
            {CATEGORY_ICONS[category]}
          </span>{" "}
          {texts.categories[category]}
        </span>
        {isLocked ? (
          <span className={isSecret ? "font-semibold text-(--tone-text)" : "sr-only"}>
            {isSecret ? texts.secret : texts.locked}
          </span>
        ) : (
          <UnlockDate unlockedAt={unlockedAt} lang={lang} label={texts.unlockedOn} />
        )}
      </p>
    </li>
  );
}

/** The day, and the time for whoever points at it. */
function UnlockDate({ unlockedAt, lang, label }: { unlockedAt: string; lang: string; label: string }) {
  const when = new Date(unlockedAt);
  if (Number.isNaN(when.getTime())) return null;
  const locale = localeOf(lang);
  const day = when.toLocaleDateString(locale, { day: "2-digit", month: "2-digit", year: "numeric" });
  const time = when.toLocaleTimeString(locale, { hour: "2-digit", minute: "2-digit" });
  return (
    <time dateTime={unlockedAt} title={`${label} ${day} ${time}`} className="group tabular-nums">
      {day}
      <span className="hidden group-hover:inline"> {time}</span>
    </time>
  );
}
