import { CalendarDays, LockKeyhole, Plus } from "lucide-react";
import { type CSSProperties, useRef, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { useEntries } from "#/journal/entries/context";
import { fill, pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { CalendarPopover } from "./calendar/CalendarPopover";
import { jumpToCalendarDate } from "./calendar/jumpToCalendarDate";
import { computeCurrentStreak } from "../journal/figures/streaks";
import { leaveFor } from "../frame/leaveFor";
import { openSafe } from "../frame/openSafe";
import { QuillabyMark } from "../frame/QuillabyMark";
import { Tip } from "#/ui/Tip";
import type { ClickGlow } from "./useClickGlow";

/** So many days in a row make the logo glow. */
const GLOWING_STREAK = 30;

const LONG_STREAK = {
  de: "{count} Tage Streak! 🔥",
  en: "{count} Days Streak! 🔥",
  es: "¡Racha de {count} días! 🔥",
  fr: "Série de {count} jours ! 🔥",
  it: "Serie di {count} giorni! 🔥",
};

interface SidebarHeaderProps {
  glow: ClickGlow;
  isMinimalMode: boolean;
}

export function SidebarHeader({ glow, isMinimalMode }: SidebarHeaderProps) {
  const { t } = useLanguage();
  const openNewEntry = () => {
    glow.mark("new-entry");
    void leaveFor("/journal");
  };
  return (
    <header className="drag-region px-3 pt-3">
      <div className="no-drag flex items-center justify-between">
        <Logo />
        <div className="flex">
          {!isMinimalMode && <SafeButton glow={glow} />}
          <CalendarButton glow={glow} />
          <Tip text={t("sidebar.newEntryTooltip")} place="right" isBelow>
            <Button
              shape="round"
              aria-label={t("sidebar.newEntryTooltip")}
              data-tour="new-entry-button"
              className={glow.classOf("new-entry")}
              onClick={openNewEntry}
            >
              <Plus className="size-5" />
            </Button>
          </Tip>
        </div>
      </div>
    </header>
  );
}

function Logo() {
  const { lang } = useLanguage();
  const { entries } = useEntries();
  const streak = computeCurrentStreak(entries);
  const glows = streak >= GLOWING_STREAK;
  const mark = (
    <QuillabyMark
      label="Logo"
      // The picture keeps its size, the drawing in it leads quietly: the row is no higher than its buttons need.
      className={classNames("-my-8 -ml-7 size-32 shrink-0 p-9", glows && "rainbow-pulse")}
    />
  );
  return glows ? <span title={fill(pick(lang, LONG_STREAK), { count: streak })}>{mark}</span> : mark;
}

function SafeButton({ glow }: { glow: ClickGlow }) {
  const { t } = useLanguage();
  const open = () => {
    glow.mark("safe");
    void openSafe();
  };
  return (
    <Tip text={t("sidebar.safeTooltip")} isBelow>
      <Button
        look="plain"
        shape="round"
        aria-label={t("sidebar.safeTooltip")}
        data-tour="safe-button"
        className={glow.classOf("safe")}
        onClick={open}
      >
        <LockKeyhole className="size-5" />
      </Button>
    </Tip>
  );
}

function CalendarButton({ glow }: { glow: ClickGlow }) {
  const { lang, t } = useLanguage();
  const { entries } = useEntries();
  const button = useRef<HTMLButtonElement>(null);
  /** Where the calendar floats while it is open. */
  const [place, setPlace] = useState<CSSProperties>();

  const toggle = () => {
    glow.mark("calendar");
    const box = button.current?.getBoundingClientRect();
    setPlace(place || !box ? undefined : { top: box.bottom + 8, left: box.left });
  };
  const jump = async (date: Date) => {
    if (await jumpToCalendarDate(date, entries)) setPlace(undefined);
  };
  return (
    <>
      <Tip text={t("sidebar.calendarTooltip")} isBelow>
        <Button
          ref={button}
          look="plain"
          shape="round"
          aria-label={t("sidebar.calendarTooltip")}
          aria-expanded={place !== undefined}
          className={classNames(glow.classOf("calendar"), "aria-expanded:bg-accent-muted")}
          onClick={toggle}
        >
          <CalendarDays className="size-5" />
        </Button>
      </Tip>
      {place && (
        <CalendarPopover
          label={t("sidebar.calendarTooltip")}
          opener={button}
          style={place}
          onClose={() => setPlace(undefined)}
          entries={entries}
          lang={lang}
          onSelectDate={(date) => void jump(date)}
        />
      )}
    </>
  );
}
