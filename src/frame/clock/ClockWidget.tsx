import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { noteText, readStoredText } from "#/lib/storage";
import { pick } from "#/lib/text";
import { useInterval } from "#/lib/useInterval";
import { classNames } from "#/ui/classNames";
import { CLOCK_STYLES, findClockStyle, timeOf } from "./styles";
import "./clock.css";

const STYLE_KEY = "quillaby_clock_style";

const TEXTS = {
  de: { change: "Uhr-Style ändern", choose: "Style wählen" },
  en: { change: "Change the clock", choose: "Choose a style" },
  es: { change: "Cambiar el reloj", choose: "Elige un estilo" },
  fr: { change: "Changer l'horloge", choose: "Choisis un style" },
  it: { change: "Cambia l'orologio", choose: "Scegli uno stile" },
};

/** The time in one of fourteen clocks; a click lets choose another. */
export function ClockWidget() {
  const texts = pick(useLanguage().lang, TEXTS);
  const [now, setNow] = useState(() => new Date());
  useInterval(() => setNow(new Date()), 1000);
  const [styleId, setStyleId] = useState(() => readStoredText(STYLE_KEY));
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  const time = timeOf(now);
  const current = findClockStyle(styleId);

  const choose = (id: string) => {
    setStyleId(id);
    setIsPickerOpen(false);
    noteText(STYLE_KEY, id);
  };
  return (
    <div className="relative">
      <button
        type="button"
        title={texts.change}
        aria-expanded={isPickerOpen}
        onClick={() => setIsPickerOpen(!isPickerOpen)}
        className="grid min-h-12 min-w-12 place-items-center rounded-control text-body transition-transform duration-150 hover:scale-105"
      >
        {current?.draw(time)}
      </button>
      {isPickerOpen && (
        <div
          role="group"
          aria-labelledby="clock-picker-title"
          className="absolute top-full right-0 z-10 mt-2 max-h-[min(400px,70dvh)] max-w-[calc(100vw-2rem)] min-w-[200px] animate-rise overflow-y-auto rounded-card border border-line bg-bg-50 p-2 text-text-primary shadow-float"
        >
          <p id="clock-picker-title" className="eyebrow px-3 py-2">
            {texts.choose}
          </p>
          {CLOCK_STYLES.map(({ id, name, draw }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === current?.id}
              onClick={() => choose(id)}
              className={classNames(
                "flex min-h-12 w-full items-center justify-between gap-3 rounded-control px-3 text-left text-label",
                id === current?.id ? "bg-orange-500/15 ring-1 ring-orange-500" : "hover:bg-accent-muted",
              )}
            >
              {name}
              <span aria-hidden="true" className="origin-right scale-75 text-body whitespace-nowrap">
                {draw(time)}
              </span>
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
