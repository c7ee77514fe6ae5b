import { type ReactNode, type SyntheticEvent, useEffect, useLayoutEffect, useRef, useState } from "react";
import { OverlayRootContext } from "#/ui/overlayRoot";
import { ConfirmProvider } from "./confirm/ConfirmProvider";

interface SetAsideProps {
  /** Something else has taken the view's place. */
  isAside: boolean;
  children: ReactNode;
}

/** Keeps a view as it is while something else is shown: hidden with its dialogs, it hears and plays nothing. */
export function SetAside({ isAside, children }: SetAsideProps) {
  const root = useRef<HTMLDivElement>(null);
  const [overlays, setOverlays] = useState<HTMLElement | null>(null);

  useEffect(() => {
    if (!isAside) return;
    for (const player of root.current?.querySelectorAll<HTMLMediaElement>("audio, video") ?? [])
      player.pause();
  }, [isAside]);
  // Whoever comes back goes on where they were.
  useLayoutEffect(() => {
    const { activeElement } = document;
    if (!isAside || !(activeElement instanceof HTMLElement) || !root.current?.contains(activeElement)) return;
    return () => queueMicrotask(() => activeElement.focus());
  }, [isAside]);
  // What was still being fetched would begin to play by itself.
  const keepSilent = ({ target }: SyntheticEvent) => {
    if (isAside && target instanceof HTMLMediaElement) target.pause();
  };

  return (
    <div ref={root} hidden={isAside} inert={isAside} onPlayCapture={keepSilent}>
      <OverlayRootContext value={overlays}>
        <ConfirmProvider>{children}</ConfirmProvider>
      </OverlayRootContext>
      <div ref={setOverlays} />
    </div>
  );
}
