import { useCallback, useEffect, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { pick } from "#/lib/text";
import { settingOf } from "#/settings/defaults";
import { updateSettings } from "#/settings/updateSettings";
import { classNames } from "#/ui/classNames";
import { isMasked, mask } from "./psstMode";

const NAME = {
  de: "Psst-Modus (versteckt Text mit Sternen)",
  en: "Psst mode (hides text behind stars)",
  es: "Modo psst (oculta el texto con estrellas)",
  fr: "Mode chut (cache le texte avec des étoiles)",
  it: "Modalità psst (nasconde il testo con le stelle)",
};

/** Masks everything written while somebody looks at the screen; also by Ctrl or Cmd, Shift and P. */
export function PsstToggle() {
  const name = pick(useLanguage().lang, NAME);
  const [on, setOn] = useState(false);

  const show = useCallback((next: boolean) => {
    setOn(next);
    mask(next);
  }, []);
  const choose = useCallback(
    (next: boolean) => {
      show(next);
      updateSettings({ psstMode: next }).catch(() => undefined);
    },
    [show],
  );

  useEffect(() => {
    let isHere = true;
    const showStored = async () => {
      const settings = await api().settings.get();
      if (isHere) show(settingOf(settings, "psstMode"));
    };
    showStored().catch(() => undefined);
    return () => {
      isHere = false;
      // The lock screen stays readable.
      mask(false);
    };
  }, [show]);
  useWindowEvent("settings:updated", (settings) => show(settingOf(settings, "psstMode")));

  useEffect(() => {
    const listener = (event: KeyboardEvent) => {
      if (!(event.ctrlKey || event.metaKey) || !event.shiftKey || event.key.toLowerCase() !== "p") return;
      event.preventDefault();
      choose(!isMasked());
    };
    window.addEventListener("keydown", listener);
    return () => window.removeEventListener("keydown", listener);
  }, [choose]);

  return (
    <button
      type="button"
      title={name}
      aria-label={name}
      aria-pressed={on}
      onClick={() => choose(!on)}
      className={classNames(
        "size-10 rounded-control font-emoji text-title transition duration-150",
        on ? "bg-accent text-white" : "bg-bg-800 opacity-80 hover:opacity-100",
      )}
    >
      🤫
    </button>
  );
}
