import { useLanguage } from "#/i18n/context";
import { GratitudeIcon } from "#/settings/icons";

export function FeedHeader({ count }: { count: number }) {
  const { t } = useLanguage();
  return (
    <header className="feed-enter feed-drop flex items-end justify-between gap-4 px-1">
      <div>
        <h1 className="flex items-center gap-2.5">
          <GratitudeIcon className="size-7 text-warm" />
          {t("feed.title")}
        </h1>
        <p className="mt-1 text-label text-text-secondary">{t("feed.desc")}</p>
      </div>
      <EntryCount count={count} className="max-md:hidden" />
    </header>
  );
}

interface EntryCountProps {
  count: number;
  className?: string;
  /** The word stands below the figure, in small letters. */
  isSmall?: boolean;
}

export function EntryCount({ count, className = "", isSmall }: EntryCountProps) {
  const { t } = useLanguage();
  return (
    <p
      role="status"
      className={`${isSmall ? "text-tiny leading-tight" : "text-label"} whitespace-nowrap text-text-secondary tabular-nums ${className}`}
    >
      <b className={`font-semibold text-text-primary ${isSmall ? "block text-label leading-tight" : ""}`}>
        {count}
      </b>{" "}
      {t(count === 1 ? "feed.entry" : "feed.entries")}
    </p>
  );
}
