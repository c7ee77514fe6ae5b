import { useRef } from "react";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { ShieldCheckIcon } from "#/ui/icons";
import { LAYERS } from "#/ui/layers";
import type { ConfirmOptions } from "./context";

interface ConfirmModalProps extends ConfirmOptions {
  isOpen: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

export function ConfirmModal({
  isOpen,
  title = "Bestätigung",
  message,
  description,
  confirmText = "Ja",
  cancelText = "Abbrechen",
  onConfirm,
  onCancel,
}: ConfirmModalProps) {
  const confirmButton = useRef<HTMLButtonElement>(null);
  const cancelButton = useRef<HTMLButtonElement>(null);
  if (!isOpen) return null;

  const answerByEnter = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    // The browser would also click the focused button and so answer the question that shows next.
    event.preventDefault();
    if (event.repeat) return;
    if (document.activeElement === cancelButton.current) onCancel();
    else onConfirm();
  };

  return (
    <Dialog
      title={title}
      onClose={onCancel}
      onKeyDown={answerByEnter}
      firstFocus={confirmButton}
      layer={LAYERS.confirm}
    >
      {message && <p className="mt-2 text-text-secondary">{message}</p>}
      {description && (
        <p className="mt-4 flex gap-3 rounded-control border border-line p-3 text-label text-text-secondary">
          <ShieldCheckIcon className="size-5 shrink-0 text-success" />
          {description}
        </p>
      )}
      <div className="mt-6 grid grid-cols-2 gap-3">
        <Button
          ref={cancelButton}
          look="quiet"
          onClick={(event) => {
            event.stopPropagation();
            onCancel();
          }}
        >
          {cancelText}
        </Button>
        <Button
          ref={confirmButton}
          look="danger"
          onClick={(event) => {
            event.stopPropagation();
            onConfirm();
          }}
        >
          {confirmText}
        </Button>
      </div>
    </Dialog>
  );
}
