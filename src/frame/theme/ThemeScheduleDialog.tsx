import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { fill, pick } from "#/lib/text";
import { NOT_SAVED } from "#/settings/notSaved";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { Dialog } from "#/ui/Dialog";
import { FieldError, TimeField } from "#/ui/fields";
import { SwitchRow } from "#/ui/SwitchRow";
import { useTheme } from "./context";

const TEXTS = {
  de: {
    title: "Theme-Zeitplan",
    auto: "Automatischer Wechsel",
    autoHint: "Nach Zeitplan wechseln",
    start: "Dunkel ab",
    end: "Hell ab",
    summary: "{start} - {end} dunkel, dann hell",
    colorful: "Kalender in Farbe",
    colorfulHint: "Stimmungsfarben anzeigen",
    done: "Fertig",
  },
  en: {
    title: "Theme Schedule",
    auto: "Auto Switch",
    autoHint: "Switch by schedule",
    start: "Dark from",
    end: "Light from",
    summary: "{start} - {end} dark, then light",
    colorful: "Colorful Calendar",
    colorfulHint: "Show mood colors",
    done: "Done",
  },
  es: {
    title: "Horario del tema",
    auto: "Cambio automático",
    autoHint: "Cambiar según horario",
    start: "Oscuro desde",
    end: "Claro desde",
    summary: "{start} - {end} oscuro, luego claro",
    colorful: "Calendario en color",
    colorfulHint: "Mostrar colores de ánimo",
    done: "Listo",
  },
  fr: {
    title: "Horaire du thème",
    auto: "Changement automatique",
    autoHint: "Changer selon l'horaire",
    start: "Sombre dès",
    end: "Clair dès",
    summary: "{start} - {end} sombre, puis clair",
    colorful: "Calendrier en couleur",
    colorfulHint: "Afficher les couleurs d'humeur",
    done: "Terminé",
  },
  it: {
    title: "Orario del tema",
    auto: "Cambio automatico",
    autoHint: "Cambia secondo l'orario",
    start: "Scuro dalle",
    end: "Chiaro dalle",
    summary: "{start} - {end} scuro, poi chiaro",
    colorful: "Calendario a colori",
    colorfulHint: "Mostra i colori dell'umore",
    done: "Fatto",
  },
};

interface ThemeScheduleDialogProps {
  isCalendarColorful: boolean;
  onCalendarColorfulChange: (isColorful: boolean) => void;
  onClose: () => void;
}

/** When the journal turns dark and light by itself. Only its button closes it, and a phone's Back. */
export function ThemeScheduleDialog({
  isCalendarColorful,
  onCalendarColorfulChange,
  onClose,
}: ThemeScheduleDialogProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  const { themeId, themeScheduleEnabled, darkModeStart, darkModeEnd, setThemeSchedule } = useTheme();
  const [isRefused, setRefused] = useState(false);
  const change = (isOn: boolean, start: string, end: string) => {
    try {
      setThemeSchedule(isOn, start, end);
      setRefused(false);
    } catch {
      // Already logged: the device has no room.
      setRefused(true);
    }
  };
  return (
    <Dialog title={texts.title} onBack={onClose}>
      <div className="mt-5 flex flex-col gap-5">
        <SwitchRow
          name={texts.auto}
          hint={texts.autoHint}
          checked={themeScheduleEnabled}
          onChange={(isOn) => change(isOn, darkModeStart, darkModeEnd)}
        />
        <fieldset
          disabled={!themeScheduleEnabled}
          className={classNames("transition-opacity duration-200", !themeScheduleEnabled && "opacity-50")}
        >
          <div className="pairs">
            <TimeField
              label={texts.start}
              value={darkModeStart}
              onChange={(start) => change(themeScheduleEnabled, start, darkModeEnd)}
            />
            <TimeField
              label={texts.end}
              value={darkModeEnd}
              onChange={(end) => change(themeScheduleEnabled, darkModeStart, end)}
            />
          </div>
          <p className="mt-3 text-label text-text-secondary">
            {fill(texts.summary, { start: darkModeStart, end: darkModeEnd })}
          </p>
        </fieldset>
        {themeId === "light" && (
          <SwitchRow
            name={texts.colorful}
            hint={texts.colorfulHint}
            checked={isCalendarColorful}
            onChange={onCalendarColorfulChange}
          />
        )}
        <FieldError text={isRefused ? pick(lang, NOT_SAVED) : undefined} />
        <Button onClick={onClose}>{texts.done}</Button>
      </div>
    </Dialog>
  );
}
