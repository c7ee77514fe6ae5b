import { BookOpenText, type LucideIcon, PenLine } from "lucide-react";
import { Link } from "react-router";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";

interface NavigationCardProps {
  to: string;
  icon: LucideIcon;
  title: string;
  text: string;
  isMain?: boolean;
}

function NavigationCard({ to, icon: Icon, title, text, isMain = false }: NavigationCardProps) {
  return (
    <Link
      to={to}
      className={classNames(
        "card flex flex-col gap-x-4 gap-y-4 p-4 transition duration-200 ease-calm hover:scale-[1.02] active:scale-[0.98] sm:flex-row sm:items-center sm:p-5",
        isMain && "border-transparent bg-accent text-on-accent",
      )}
    >
      <Icon
        className={classNames("size-6 shrink-0", !isMain && "text-text-tertiary")}
        strokeWidth={1.75}
        aria-hidden="true"
      />
      <span className="min-w-0">
        <span className="block text-[max(var(--text-label),min(calc(var(--base-font-size)*1.4),4.7vw))] leading-snug sm:text-[calc(var(--base-font-size)*1.4)] font-semibold break-words hyphens-auto">
          {title}
        </span>
        <span className={classNames("block text-label", !isMain && "text-text-secondary")}>{text}</span>
      </span>
    </Link>
  );
}

/** The two ways into the journal. */
export function NavigationCards() {
  const { t } = useLanguage();
  return (
    <nav
      aria-label={t("home.personalJournal")}
      className="grid grid-cols-[repeat(auto-fit,minmax(min(100%,8.4em),1fr))] gap-3 sm:gap-4"
    >
      <NavigationCard
        isMain
        to="/journal"
        icon={PenLine}
        title={t("home.newEntry")}
        text={t("home.writeInJournal")}
      />
      <NavigationCard
        to="/feed"
        icon={BookOpenText}
        title={t("home.browse")}
        text={t("home.readPastEntries")}
      />
    </nav>
  );
}
