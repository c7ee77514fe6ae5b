import { CalendarDays, List, Search, X } from "lucide-react";
import { type ReactNode, useRef, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { betaTracking } from "#/lib/usageFlags";
import { CompactViewIcon } from "#/settings/icons";
import { classNames } from "#/ui/classNames";
import { DatePanel } from "./DatePanel";
import { EntryCount } from "./FeedHeader";
import type { FeedItem } from "./feedList";
import { SearchPanel } from "./SearchPanel";
import type { FeedFilterState } from "./useFeedFilter";

export type FeedView = "list" | "compact";

interface FeedToolbarProps {
  items: readonly FeedItem[];
  filter: FeedFilterState;
  view: FeedView;
  onViewChange: (view: FeedView) => void;
}

const CONTROL =
  "flex h-11 items-center justify-center gap-2 rounded-full border text-label max-sm:gap-1.5 font-semibold transition duration-150";

/** What narrows the feed down, and how it is drawn. */
export function FeedToolbar({ items, filter, view, onViewChange }: FeedToolbarProps) {
  const { t } = useLanguage();
  const [open, setOpen] = useState<"search" | "date" | null>(null);
  const search = useRef<HTMLButtonElement>(null);
  const date = useRef<HTMLButtonElement>(null);
  const close = () => {
    (open === "search" ? search : date).current?.focus();
    setOpen(null);
  };
  const dateText = useDateText(filter);

  return (
    <div className="relative z-10">
      {/* What large text leaves no room for is only read out. */}
      <div className="@container flex items-center gap-2 max-sm:gap-1.5">
        <FilterButton
          ref={search}
          icon={<Search aria-hidden="true" className="size-4.5 shrink-0" />}
          isOpen={open === "search"}
          isSet={filter.text.trim() !== ""}
          onClick={() => setOpen(open === "search" ? null : "search")}
        >
          {filter.text.trim() || t("feed.search")}
        </FilterButton>
        <FilterButton
          ref={date}
          className={classNames(
            "min-[23rem]:shrink-0",
            filter.year === null && "max-[23rem]:w-11 max-[23rem]:px-0",
          )}
          hidesName={filter.year === null}
          icon={<CalendarDays aria-hidden="true" className="size-4.5 shrink-0" />}
          isOpen={open === "date"}
          isSet={filter.year !== null || filter.month !== null}
          onClick={() => {
            if (open !== "date") betaTracking.usedCalendar();
            setOpen(open === "date" ? null : "date");
          }}
        >
          {dateText}
        </FilterButton>
        {filter.isActive && (
          <button
            type="button"
            aria-label={t("feed.clearFilters")}
            title={t("feed.clearFilters")}
            className={`${CONTROL} w-11 shrink-0 border-transparent bg-danger-fill text-white`}
            onClick={filter.clear}
          >
            <X aria-hidden="true" className="size-4.5" />
          </button>
        )}
        <EntryCount
          isSmall
          count={filter.found.length}
          className={classNames("ml-auto text-center md:hidden", filter.isActive && "@max-[12em]:sr-only")}
        />
        <div className="flex shrink-0 rounded-full border md:ml-auto border-line bg-field">
          <ViewButton
            name={t("feed.listView")}
            isChosen={view === "list"}
            onClick={() => onViewChange("list")}
          >
            <List aria-hidden="true" className="size-4.5" />
          </ViewButton>
          <ViewButton
            name={t("feed.compactView")}
            isChosen={view === "compact"}
            onClick={() => onViewChange("compact")}
          >
            <CompactViewIcon className="size-4.5" />
          </ViewButton>
        </div>
      </div>
      {open === "search" && <SearchPanel text={filter.text} onChange={filter.search} onClose={close} />}
      {open === "date" && <DatePanel items={items} filter={filter} onClose={close} />}
    </div>
  );
}

/** "Mar 2026", "2026", or what the button is for. */
function useDateText({ year, month }: FeedFilterState): string {
  const { t } = useLanguage();
  if (year === null) return t("feed.date");
  return month === null ? String(year) : `${t("feed.monthNamesShort")[month]} ${year}`;
}

interface FilterButtonProps {
  ref: React.Ref<HTMLButtonElement>;
  icon: ReactNode;
  isOpen: boolean;
  isSet: boolean;
  onClick: () => void;
  className?: string;
  /** On the smallest phones the icon stands alone. */
  hidesName?: boolean;
  children: string;
}

function FilterButton({
  ref,
  icon,
  isOpen,
  isSet,
  onClick,
  className,
  hidesName,
  children,
}: FilterButtonProps) {
  return (
    <button
      ref={ref}
      type="button"
      aria-haspopup="dialog"
      aria-expanded={isOpen}
      className={classNames(
        CONTROL,
        "max-w-40 min-w-11 px-4 max-sm:px-3",
        className,
        isOpen || isSet
          ? "border-transparent bg-accent text-on-accent"
          : "border-line bg-card text-text-secondary hover:text-text-primary",
      )}
      onClick={onClick}
    >
      {icon}
      <span
        className={classNames(
          "truncate",
          !isSet && "@max-[17em]:sr-only",
          hidesName && "max-[23rem]:sr-only",
        )}
      >
        {children}
      </span>
    </button>
  );
}

interface ViewButtonProps {
  name: string;
  isChosen: boolean;
  onClick: () => void;
  children: ReactNode;
}

function ViewButton({ name, isChosen, onClick, children }: ViewButtonProps) {
  return (
    <button
      type="button"
      title={name}
      aria-label={name}
      aria-pressed={isChosen}
      className={classNames(
        "grid size-11 place-items-center rounded-full transition duration-150",
        isChosen ? "bg-accent text-on-accent" : "text-text-secondary hover:text-text-primary",
      )}
      onClick={onClick}
    >
      {children}
    </button>
  );
}
