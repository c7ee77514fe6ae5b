import { Gamepad2, Info, type LucideIcon, Settings, X } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { useLanguage } from "#/i18n/context";
import { sendWindowEvent } from "#/lib/events";
import { Button } from "#/ui/Button";
import { useModalFocus } from "#/ui/useModalFocus";
import { useGoTo } from "./useGoTo";

const CLOSE_MS = 250;

interface MoreSheetProps {
  isOpen: boolean;
  onClose: () => void;
}

/** What has no place in the tab bar. */
export function MoreSheet({ isOpen, onClose }: MoreSheetProps) {
  const [isDrawn, setIsDrawn] = useState(isOpen);
  if (isOpen && !isDrawn) setIsDrawn(true);
  useEffect(() => {
    if (isOpen) return;
    const timer = setTimeout(() => setIsDrawn(false), CLOSE_MS);
    return () => clearTimeout(timer);
  }, [isOpen]);
  return isDrawn && createPortal(<Sheet isOpen={isOpen} onClose={onClose} />, document.body);
}

interface SheetEntry {
  icon: LucideIcon;
  name: string;
  path?: string;
}

function Sheet({ isOpen, onClose }: MoreSheetProps) {
  const { t } = useLanguage();
  const goTo = useGoTo();
  const panel = useRef<HTMLDivElement>(null);
  useModalFocus(panel, { onClose, firstFocus: panel });

  const entries: SheetEntry[] = [
    { icon: Settings, name: t("sidebar.settings"), path: "/settings" },
    { icon: Gamepad2, name: t("sidebar.games") },
    { icon: Info, name: t("sidebar.about"), path: "/about" },
  ];
  const choose = ({ path }: SheetEntry) => {
    onClose();
    if (path) goTo(path);
    else sendWindowEvent("open-boredom-modal");
  };
  return (
    <div className="group md:hidden" data-open={isOpen || undefined}>
      <div
        role="presentation"
        onClick={onClose}
        className="fixed inset-0 z-50 bg-black/50 opacity-0 backdrop-blur-xs transition-opacity duration-180 group-data-open:opacity-100 group-data-open:starting:opacity-0"
      />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={t("sidebar.more")}
        tabIndex={-1}
        className="fixed inset-x-0 bottom-0 z-50 max-h-dvh translate-y-full overflow-y-auto rounded-t-card border-t border-line bg-bg-50 px-4 pt-3 pb-[calc(1.25rem+env(safe-area-inset-bottom))] shadow-float outline-none transition-transform duration-250 ease-in group-data-open:translate-y-0 group-data-open:duration-390 group-data-open:ease-(--spring-slide) group-data-open:starting:translate-y-full"
      >
        <div aria-hidden="true" className="mx-auto h-1 w-10 rounded-full bg-bg-700" />
        <div className="grid gap-1 pt-8">
          {entries.map((entry, i) => (
            <button
              key={entry.name}
              type="button"
              data-nav-path={entry.path}
              onClick={() => choose(entry)}
              className="flex min-h-13 animate-rise items-center gap-4 rounded-control px-4 text-left font-semibold hover:bg-accent-muted"
              style={{ animationDelay: `${60 + 50 * i}ms`, animationFillMode: "backwards" }}
            >
              <entry.icon aria-hidden="true" className="size-5.5 text-text-secondary" />
              {entry.name}
            </button>
          ))}
        </div>
        <Button
          look="plain"
          shape="round"
          aria-label={t("general.close")}
          className="absolute top-2 right-3"
          onClick={onClose}
        >
          <X className="size-5" />
        </Button>
      </div>
    </div>
  );
}
