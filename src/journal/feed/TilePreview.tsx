import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { useOverlayRoot } from "#/ui/overlayRoot";
import type { JournalEntry } from "../entry";
import { PlaceLine } from "./EntryCard";
import { entryTitle } from "./feedCardTitle";
import { formatFeedDateTime } from "./feedDates";
import { readingOf } from "./readings";
import { summaryLine } from "./summary";

const WIDTH = 224;
const MARGIN = 8;
const TAGS = 3;

/** What a tile has no room for, while the mouse is over it. */
export function TilePreview({ entry, tile }: { entry: JournalEntry; tile: DOMRect }) {
  const { lang, t } = useLanguage();
  const overlayRoot = useOverlayRoot();
  const { summary, tags } = readingOf(entry);
  const text = summaryLine(summary);
  const middle = tile.left + (tile.width - WIDTH) / 2;
  const left = Math.max(MARGIN, Math.min(middle, window.innerWidth - WIDTH - MARGIN));
  // Above the tile where the window ends below it.
  const isBelow = tile.bottom < window.innerHeight * 0.7;
  const place = isBelow ? { top: tile.bottom + MARGIN } : { bottom: window.innerHeight - tile.top + MARGIN };
  return createPortal(
    <div
      aria-hidden="true"
      className="card pointer-events-none fixed z-30 grid grid-cols-1 animate-[fade_150ms_ease-out] gap-1 bg-bg-50 p-3 text-small shadow-float"
      style={{ width: WIDTH, left, ...place }}
    >
      <p className="truncate text-label font-semibold">{entryTitle(entry.title, t)}</p>
      <p className="text-tiny text-text-secondary">{formatFeedDateTime(entry, lang)}</p>
      {text && <p className="line-clamp-3 text-text-secondary">{text}</p>}
      {tags.length > 0 && (
        <p className="truncate text-text-secondary">
          {tags.slice(0, TAGS).map((tag) => `#${tag} `)}
          {tags.length > TAGS && `+${tags.length - TAGS}`}
        </p>
      )}
      <PlaceLine name={entry.locationName} />
    </div>,
    overlayRoot,
  );
}
