import { X } from "lucide-react";
import type { ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { KeyCap } from "./KeyCap";

interface GameHeaderProps {
  icon: ReactNode;
  title: string;
  subtitle?: string;
  /** Shown beside the cross where Escape closes the game, too. */
  closeKey?: string;
  closeLabel?: string;
  onClose: () => void;
  /** Scores, between the title and the cross. One as wide as the window stands below them on phones. */
  children?: ReactNode;
}

export function GameHeader(props: GameHeaderProps) {
  const { icon, title, subtitle, closeKey, onClose, children } = props;
  const { t } = useLanguage();
  const closeLabel = props.closeLabel ?? t("general.close");
  return (
    <header className="flex w-full items-center gap-3 max-sm:flex-wrap max-[359px]:gap-x-1.5">
      <span aria-hidden="true" className="shrink-0 font-emoji text-title">
        {icon}
      </span>
      <div className="min-w-0 grow max-sm:basis-0">
        <h2 className="truncate">{title}</h2>
        {subtitle && <p className="truncate text-small text-text-secondary">{subtitle}</p>}
      </div>
      {children}
      <button
        type="button"
        onClick={onClose}
        className="-mr-2 flex min-h-11 min-w-11 shrink-0 items-center justify-center gap-2 rounded-control px-2 text-label font-semibold text-text-secondary transition hover:bg-accent-muted hover:text-text-primary"
      >
        <X aria-hidden="true" className="size-5" />
        <span className="max-sm:sr-only">{closeLabel}</span>
        {closeKey && <KeyCap>{closeKey}</KeyCap>}
      </button>
    </header>
  );
}
