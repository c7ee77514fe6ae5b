/*
 * Draws a yes-or-no question inside a dialog, and nothing at all while it is closed. An answer
 * leaves by one of three callbacks: the buttons and Enter say yes or no, and whatever closes the
 * dialog itself goes to `onPutAway`. It keeps no state of its own; the two button refs let the
 * Enter handler tell where the focus is.
 */
import { useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { ShieldCheckIcon } from "#/ui/icons";
import { LAYERS } from "#/ui/layers";
import type { ConfirmOptions } from "./context";

interface ConfirmModalProps extends ConfirmOptions {
  isOpen: boolean;
  onConfirm: () => void;
  onCancel: () => void;
  onPutAway: () => void;
}

const TEXTS = {
  de: { title: "Bestätigung", yes: "Ja" },
  en: { title: "Please confirm", yes: "Yes" },
  es: { title: "Confirmación", yes: "Sí" },
  fr: { title: "Confirmation", yes: "Oui" },
  it: { title: "Conferma", yes: "Sì" },
};

export function ConfirmModal({
  isOpen,
  title,
  message,
  description,
  note,
  confirmText,
  cancelText,
  onConfirm,
  onCancel,
  onPutAway,
}: ConfirmModalProps) {
  const { lang, t } = useLanguage();
  const confirmButton = useRef<HTMLButtonElement>(null);
  const cancelButton = useRef<HTMLButtonElement>(null);
  // Stands after the hooks, because React needs them called in the same order on each render, open
  // or closed.
  if (!isOpen) return null;

  const answerByEnter = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    // The browser would also click the focused button and so answer the question that shows next.
    event.preventDefault();
    // A held key lands here after its default was prevented, so it neither answers nor clicks.
    if (event.repeat) return;
    // Focus anywhere but on the cancel button counts as yes, also when no button has it.
    if (document.activeElement === cancelButton.current) onCancel();
    else onConfirm();
  };

  return (
    <Dialog
      title={title ?? pick(lang, TEXTS).title}
      text={message}
      onClose={onPutAway}
      onKeyDown={answerByEnter}
      firstFocus={confirmButton}
      layer={LAYERS.confirm}
    >
      {description && (
        <p className="mt-4 flex gap-3 rounded-control border border-line p-3 text-label text-text-secondary">
          <ShieldCheckIcon className="size-5 shrink-0 text-success" />
          {description}
        </p>
      )}
      {note && <p className="mt-3 text-label text-text-secondary">{note}</p>}
      <div className="mt-6 flex flex-wrap gap-3 *:grow *:basis-[calc(50%-0.375rem)]">
        <Button
          ref={cancelButton}
          look="quiet"
          onClick={(event) => {
            // React lets a click bubble through the component tree, so without this it would go on
            // to click handlers around the buttons.
            event.stopPropagation();
            onCancel();
          }}
        >
          {cancelText ?? t("general.cancel")}
        </Button>
        <Button
          ref={confirmButton}
          look="danger"
          onClick={(event) => {
            event.stopPropagation();
            onConfirm();
          }}
        >
          {confirmText ?? pick(lang, TEXTS).yes}
        </Button>
      </div>
    </Dialog>
  );
}
