import { X } from "lucide-react";
import { memo, type PointerEvent } from "react";
import { Link } from "react-router";
import { useLanguage } from "#/i18n/context";
import { useLongPress } from "#/lib/useLongPress";
import { classNames } from "#/ui/classNames";
import type { JournalEntry } from "../entry";
import { entryRoute } from "../entryContent";
import { entryTitle } from "./feedCardTitle";
import { formatFeedDateTime } from "./feedDates";
import { FeedTile } from "./FeedTile";
import { readingOf } from "./readings";

const LONG_PRESS_MS = 550;

export interface TileActions {
  startDeleting: () => void;
  deleteEntry: (entry: JournalEntry, button: HTMLElement) => void;
  /** The mouse is over a tile, or over none. */
  hover: (entry: JournalEntry | null, tile?: HTMLElement) => void;
}

interface CompactDayTileProps {
  entry: JournalEntry;
  isDeleting: boolean;
  actions: TileActions;
  tourTarget?: string;
}

/** One entry of the grid. Holding it down offers to delete entries. */
export const CompactDayTile = memo(function CompactDayTile({
  entry,
  isDeleting,
  actions,
  tourTarget,
}: CompactDayTileProps) {
  const { lang, t } = useLanguage();
  const press = useLongPress(actions.startDeleting, { ms: LONG_PRESS_MS, isActive: !isDeleting });
  const { form } = readingOf(entry).content;
  const name = `${entryTitle(entry.title, t)}, ${formatFeedDateTime(entry, lang)}`;
  return (
    <div
      {...press}
      data-tour={tourTarget}
      className={classNames("feed-enter feed-grow relative touch-manipulation", isDeleting && "jiggle")}
      onContextMenu={(event) => event.preventDefault()}
      onPointerEnter={(event: PointerEvent<HTMLElement>) => {
        if (event.pointerType === "mouse") actions.hover(entry, event.currentTarget);
      }}
      onPointerLeave={() => {
        press.onPointerLeave();
        actions.hover(null);
      }}
    >
      <Link
        to={entryRoute(entry)}
        aria-label={name}
        draggable={false}
        className="no-callout block rounded-control transition duration-200 hover:-translate-y-0.5 hover:scale-105 active:scale-98"
        onClick={(event) => {
          // The click goes on to the page, which then leaves the delete mode.
          if (isDeleting) event.preventDefault();
        }}
        onKeyDown={(event) => {
          if (event.key === "Delete") actions.startDeleting();
        }}
      >
        <FeedTile entry={entry} form={form} />
      </Link>
      {isDeleting && (
        <button
          type="button"
          data-delete-entry=""
          aria-label={`${t("confirm.deleteEntry.title")}: ${name}`}
          className="absolute -top-2 -right-2 z-10 grid size-6 place-items-center rounded-full bg-red-600 text-white shadow-float after:absolute after:-inset-2.5 in-data-[theme=light]:bg-slate-700 in-data-[theme=light]:hover:bg-red-600"
          onPointerDown={(event) => event.stopPropagation()}
          onClick={(event) => {
            event.stopPropagation();
            actions.deleteEntry(entry, event.currentTarget);
          }}
        >
          <X aria-hidden="true" className="size-4" strokeWidth={3} />
        </button>
      )}
    </div>
  );
});
