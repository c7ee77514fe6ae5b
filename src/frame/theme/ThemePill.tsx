import { Clock3, Moon, Sun } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { useTheme } from "./context";

const TEXTS = {
  de: { dark: "Dunkelmodus", light: "Hellmodus", schedule: "Zeitplan einstellen" },
  en: { dark: "Dark Mode", light: "Light Mode", schedule: "Set Schedule" },
  es: { dark: "Modo oscuro", light: "Modo claro", schedule: "Fijar horario" },
  fr: { dark: "Mode sombre", light: "Mode clair", schedule: "Régler l'horaire" },
  it: { dark: "Modalità scura", light: "Modalità chiara", schedule: "Imposta orario" },
};

const BUTTON =
  "relative grid size-11 place-items-center rounded-full text-text-secondary transition-colors duration-150 hover:bg-accent-muted hover:text-text-primary";

/** Switches between light and dark, and opens the timetable for it. */
export function ThemePill({ onOpenSchedule }: { onOpenSchedule: () => void }) {
  const texts = pick(useLanguage().lang, TEXTS);
  const { themeId, setTheme, themeScheduleEnabled } = useTheme();
  const isLight = themeId === "light";
  const Icon = isLight ? Sun : Moon;
  const name = isLight ? texts.dark : texts.light;
  return (
    <div className="flex rounded-full border border-line bg-bg-50/80 shadow-card backdrop-blur-xl">
      <button
        type="button"
        title={name}
        aria-label={name}
        onClick={() => void setTheme(isLight ? "classic" : "light")}
        className={BUTTON}
      >
        <Icon
          key={themeId}
          className="size-5 transition duration-200 starting:-rotate-90 starting:opacity-0"
        />
      </button>
      <button
        type="button"
        title={texts.schedule}
        aria-label={texts.schedule}
        onClick={onOpenSchedule}
        className={BUTTON}
      >
        <Clock3 className="size-5" />
        {themeScheduleEnabled && (
          <span className="absolute top-2.5 right-2.5 size-2 animate-pulse rounded-full bg-warm" />
        )}
      </button>
    </div>
  );
}
