import { Palette } from "lucide-react";
import { useEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";

const TEXTS = {
  de: { plain: "Einfarbig anzeigen", colorful: "Farbig anzeigen" },
  en: { plain: "Show monochrome", colorful: "Show colorful" },
  es: { plain: "Mostrar en un solo color", colorful: "Mostrar en color" },
  fr: { plain: "Afficher en une couleur", colorful: "Afficher en couleur" },
  it: { plain: "Mostra in un solo colore", colorful: "Mostra a colori" },
};

export interface MenuPosition {
  x: number;
  y: number;
}

interface CalendarColorMenuProps {
  position: MenuPosition;
  isColorful: boolean;
  onChange: (isColorful: boolean) => void;
  onClose: () => void;
}

/** Chooses whether the light theme's calendar has colours, where the pointer is. */
export function CalendarColorMenu({ position, isColorful, onChange, onClose }: CalendarColorMenuProps) {
  const texts = pick(useLanguage().lang, TEXTS);
  const menu = useRef<HTMLDivElement>(null);
  const latestClose = useLatest(onClose);

  useEffect(() => {
    const focusedBefore = document.activeElement;
    menu.current?.querySelector("button")?.focus();
    const onPress = (event: Event) => {
      if (!menu.current?.contains(event.target as Node)) latestClose.current();
    };
    const onKey = (event: KeyboardEvent) => {
      if (event.key !== "Escape") return;
      event.preventDefault();
      latestClose.current();
    };
    window.addEventListener("click", onPress);
    window.addEventListener("contextmenu", onPress, true);
    window.addEventListener("keydown", onKey);
    return () => {
      window.removeEventListener("click", onPress);
      window.removeEventListener("contextmenu", onPress, true);
      window.removeEventListener("keydown", onKey);
      if (focusedBefore instanceof HTMLElement) focusedBefore.focus();
    };
  }, [latestClose]);

  return (
    <div
      ref={menu}
      className="fixed z-50 animate-fade rounded-control border border-line bg-bg-50 p-1 shadow-float"
      style={{ left: `min(${position.x}px, 100vw - 15rem)`, top: `min(${position.y}px, 100vh - 4rem)` }}
    >
      <button
        type="button"
        onClick={() => {
          onChange(!isColorful);
          onClose();
        }}
        className="flex min-h-11 items-center gap-3 rounded-small px-3 text-label font-semibold hover:bg-accent-muted"
      >
        <Palette className="size-4" />
        {isColorful ? texts.plain : texts.colorful}
      </button>
    </div>
  );
}
