import { Earth, Info, MapPin } from "lucide-react";
import { type ReactNode, useMemo } from "react";
import { leaveFor } from "#/frame/leaveFor";
import { useLanguage } from "#/i18n/context";
import type { JournalEntry } from "#/journal/entry";
import { localeOf, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { computeProfileStats, formatDistance } from "./profileFigures";
import { PROFILE_TEXTS } from "./texts";

interface JournalFiguresProps {
  entries: readonly JournalEntry[];
  /** Whether the journal keeps places at all. */
  hasPlaces: boolean;
  /** Distances are counted from there. */
  hasHome: boolean;
}

/** The journal in a few figures, and the way to all of them. */
export function JournalFigures({ entries, hasPlaces, hasHome }: JournalFiguresProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, PROFILE_TEXTS);
  const locale = localeOf(lang);
  const stats = useMemo(() => computeProfileStats(entries), [entries]);
  return (
    <section className="card p-5">
      <div className="flex flex-wrap items-center justify-between gap-x-4">
        <h2>{t("stats.title")}</h2>
        <Button look="plain" className="-mx-5 text-label" onClick={() => void leaveFor("/stats")}>
          {t("profile.viewAllStats")} →
        </Button>
      </div>
      <dl className="mt-3 grid grid-cols-3 gap-2 sm:gap-3">
        <Figure name={t("profile.totalEntries")}>{stats.totalEntries.toLocaleString(locale)}</Figure>
        <Figure name={t("profile.currentStreak")}>{stats.currentStreak.toLocaleString(locale)}</Figure>
        <Figure name={t("profile.totalWords")}>{stats.totalWords.toLocaleString(locale)}</Figure>
      </dl>
      {hasPlaces &&
        (hasHome ? (
          <dl className="mt-2 grid grid-cols-2 gap-2 sm:mt-3 sm:gap-3">
            <Figure name={texts.kilometres} icon={<MapPin className="size-5 text-rose-500" />}>
              {formatDistance(stats.totalDistance, locale)} <span className="text-body">km</span>
            </Figure>
            <Figure name={texts.countries} icon={<Earth className="size-5 text-blue-500" />}>
              {stats.countriesCount.toLocaleString(locale)}
            </Figure>
          </dl>
        ) : (
          <div className="mt-2 grid grid-cols-2 gap-2 sm:mt-3 sm:gap-3">
            {[MapPin, Earth].map((Icon, i) => (
              <p
                key={i}
                className="flex flex-col items-center gap-2 rounded-control bg-field p-3 text-center text-small hyphens-auto text-text-secondary"
                aria-hidden={i > 0}
              >
                <span aria-hidden="true" className="flex gap-1">
                  <Icon className="size-5" />
                  <Info className="size-4" />
                </span>
                {texts.noHome}
              </p>
            ))}
          </div>
        ))}
    </section>
  );
}

function Figure({ name, icon, children }: { name: string; icon?: ReactNode; children: ReactNode }) {
  return (
    <div className="flex min-w-0 flex-col-reverse items-center justify-end gap-0.5 rounded-control bg-field px-0.5 py-3 text-center">
      <dt className="max-w-full text-[min(var(--text-small),3.8vw)] leading-snug wrap-anywhere hyphens-auto text-text-secondary">
        {name}
      </dt>
      <dd className="text-title font-bold tabular-nums">{children}</dd>
      {icon && (
        <span aria-hidden="true" className="mb-1">
          {icon}
        </span>
      )}
    </div>
  );
}
