import { Check } from "lucide-react";
import { classNames } from "#/ui/classNames";
import { useCommonTexts } from "./texts";

interface ReflectionSaveButtonProps {
  state: "edit" | "save" | "success";
  /** Nothing is written that a press could store. */
  isUntouched: boolean;
  onEdit: () => void;
  onSave: () => void;
}

/** The phone's one button: it saves an open reflection and opens a written one. */
export function ReflectionSaveButton({ state, isUntouched, onEdit, onSave }: ReflectionSaveButtonProps) {
  const texts = useCommonTexts();
  return (
    <button
      type="button"
      className={classNames(
        "relative h-11 shrink-0 rounded-full px-5 text-[min(var(--text-body),4.7vw)] font-semibold transition duration-200 active:scale-95",
        state === "save" && "bg-accent text-on-accent",
        state === "edit" && "save-pulse border border-line text-text-secondary",
        state === "success" && "save-pulse bg-green-500/20 text-text-primary",
      )}
      data-deliberate={state === "save" && isUntouched ? "" : undefined}
      onClick={{ edit: onEdit, save: onSave, success: undefined }[state]}
    >
      <span key={state} className="save-label flex items-center gap-1.5">
        {state === "success" && <Check aria-hidden="true" className="size-4" />}
        {state === "edit" ? texts.edit : texts.save}
      </span>
    </button>
  );
}
