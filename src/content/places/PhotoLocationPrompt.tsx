import { Check, MapPin, X } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import type { Position } from "./distance";

interface PhotoLocationPromptProps extends Position {
  isOpen: boolean;
  locationName: string;
  onAccept: () => void;
  onDecline: () => void;
}

/** Offers the place where a photo was taken. Only its buttons close it, and a phone's Back. */
export function PhotoLocationPrompt({
  isOpen,
  locationName,
  latitude,
  longitude,
  onAccept,
  onDecline,
}: PhotoLocationPromptProps) {
  const { t } = useLanguage();
  if (!isOpen) return null;
  return (
    <Dialog label={t("location.confirmTitle")} layer={LAYERS.prompt} onBack={onDecline}>
      <div className="flex items-center gap-2">
        <MapPin className="size-6 text-accent-text" aria-hidden="true" />
        <h2 className="grow">{t("location.confirmTitle")}</h2>
        <button
          type="button"
          aria-label={t("profile.cancelButton")}
          onClick={onDecline}
          className="-m-2 grid size-11 place-items-center text-text-tertiary hover:text-text-primary"
        >
          <X className="size-5" />
        </button>
      </div>
      <p className="mt-3 text-text-secondary">{t("location.confirmMessage")}</p>
      <div className="my-4 flex gap-3 rounded-control bg-field p-4">
        <MapPin className="size-5 shrink-0 text-text-tertiary" aria-hidden="true" />
        <p className="min-w-0 font-semibold break-words">
          {locationName}
          <span className="block text-small font-normal text-text-tertiary">
            {latitude.toFixed(6)}, {longitude.toFixed(6)}
          </span>
        </p>
      </div>
      <p className="text-text-secondary">{t("location.confirmQuestion")}</p>
      <div className="mt-6 pairs">
        <Button look="quiet" onClick={onDecline}>
          {t("profile.cancelButton")}
        </Button>
        <Button onClick={onAccept}>
          <Check className="size-5" aria-hidden="true" />
          {t("location.useLocation")}
        </Button>
      </div>
    </Dialog>
  );
}
