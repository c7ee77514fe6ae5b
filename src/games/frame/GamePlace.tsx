import { X } from "lucide-react";
import { type ReactNode, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { LAYERS } from "#/ui/layers";
import { OverlayRootContext } from "#/ui/overlayRoot";
import { useStage } from "./stage";
import "./frame.css";

interface GamePlaceProps {
  /** Another game lies above this one. */
  isCovered: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** Hides the journal at once, before the game's script has come; and closes should it never come. */
export function GamePlace({ isCovered, onClose, children }: GamePlaceProps) {
  const { t } = useLanguage();
  const stage = useStage();
  const [overlays, setOverlays] = useState<HTMLElement | null>(null);
  return (
    <div
      data-game-place
      inert={isCovered}
      className={classNames("game-place group/place", stage.className)}
      style={{ ...stage.style, zIndex: LAYERS.game }}
    >
      <Button
        look="plain"
        shape="round"
        aria-label={t("general.close")}
        onClick={onClose}
        className="absolute top-[calc(env(safe-area-inset-top)+12px)] right-4 group-has-data-game/place:hidden"
      >
        <X className="size-5" />
      </Button>
      <OverlayRootContext value={overlays}>{children}</OverlayRootContext>
      <div ref={setOverlays} />
    </div>
  );
}
