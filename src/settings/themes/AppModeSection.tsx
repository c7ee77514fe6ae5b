import { useState } from "react";
import { type AppMode, useAppMode } from "#/frame/appMode/context";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { AppModeDialog } from "./AppModeDialog";
import { ModeBadge, MODE_FILL } from "./ModeBadge";

const TEXTS = {
  de: {
    description: "Wähle zwischen dem vollen Quillaby-Erlebnis oder einem minimalistischen Fokus-Modus",
    current: "Aktueller Modus",
    change: "Modus ändern",
  },
  en: {
    description: "Choose between the full Quillaby experience or a minimalist focus mode",
    current: "Current Mode",
    change: "Change Mode",
  },
  es: {
    description: "Elige entre la experiencia completa de Quillaby o un modo minimalista para concentrarte",
    current: "Modo actual",
    change: "Cambiar modo",
  },
  fr: {
    description: "Choisis entre l'expérience Quillaby complète et un mode minimaliste pour te concentrer",
    current: "Mode actuel",
    change: "Changer de mode",
  },
  it: {
    description: "Scegli tra l'esperienza Quillaby completa e una modalità minimalista per concentrarti",
    current: "Modalità attuale",
    change: "Cambia modalità",
  },
};

const NAMES: Record<AppMode, string> = { quillaby: "Quillaby", minimal: "Minimal" };

/** Which app mode holds, and the way to the other one. */
export function AppModeSection() {
  const texts = pick(useLanguage().lang, TEXTS);
  const { mode } = useAppMode();
  const [isOpen, setOpen] = useState(false);
  // Kept here, so that a choice outlives the dialog.
  const [choice, setChoice] = useState(mode);
  return (
    <div className="flex flex-col gap-4">
      <p className="text-label text-text-secondary">{texts.description}</p>
      <div className="flex flex-wrap items-center gap-3">
        <ModeBadge mode={mode} className="size-10" />
        <p className="min-w-0 grow">
          <span className="block text-label text-text-secondary">{texts.current}</span>
          <span className="font-semibold">{NAMES[mode]}</span>
        </p>
        <Button className={MODE_FILL[mode]} onClick={() => setOpen(true)}>
          {texts.change}
        </Button>
      </div>
      <AppModeDialog isOpen={isOpen} onClose={() => setOpen(false)} choice={choice} onChoose={setChoice} />
    </div>
  );
}
