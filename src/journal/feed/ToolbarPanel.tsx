import { type ReactNode, useEffect, useRef } from "react";
import { useModalFocus } from "#/ui/useModalFocus";

interface ToolbarPanelProps {
  label: string;
  onClose: () => void;
  children: ReactNode;
}

/** Opens below the toolbar. Escape or a press beside it puts it away. */
export function ToolbarPanel({ label, onClose, children }: ToolbarPanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  useModalFocus(panel, { onClose });
  // Below an open map the toolbar may stand at the window's lower edge.
  useEffect(() => {
    panel.current?.scrollIntoView({ block: "nearest" });
  }, []);
  return (
    <>
      <div role="presentation" className="fixed inset-0 z-10" onClick={onClose} />
      <div
        ref={panel}
        role="dialog"
        aria-label={label}
        tabIndex={-1}
        className="card absolute top-13 left-0 z-20 w-84 max-w-full scroll-mb-24 animate-rise bg-bg-50 p-3 shadow-float outline-none"
      >
        {children}
      </div>
    </>
  );
}
