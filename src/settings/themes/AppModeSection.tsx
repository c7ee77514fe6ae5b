import { useState } from "react";
import { useAppMode } from "#/frame/appMode/context";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { SETTINGS_TEXTS } from "../texts/settingsTexts";
import { AppModeDialog } from "./AppModeDialog";
import { ModeBadge, MODE_FILL } from "./ModeBadge";

/** Which app mode holds, and the way to the other one. */
export function AppModeSection() {
  const texts = pick(useLanguage().lang, SETTINGS_TEXTS).appMode;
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
          <span className="block text-label text-text-secondary">{texts.currentMode}</span>
          <span className="font-semibold">{texts[mode]}</span>
        </p>
        <Button className={MODE_FILL[mode]} onClick={() => setOpen(true)}>
          {texts.changeMode}
        </Button>
      </div>
      <AppModeDialog isOpen={isOpen} onClose={() => setOpen(false)} choice={choice} onChoose={setChoice} />
    </div>
  );
}
