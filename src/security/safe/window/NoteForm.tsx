import { type FormEvent, type ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import { useSafeWindow } from "./context";
import type { Draft } from "./draft";

interface NoteFormProps {
  onSave: () => Promise<void>;
  className?: string;
  children: ReactNode;
}

/** A note is saved only with a title and a text: the one that is missing takes the focus. */
export function NoteForm({ onSave, className, children }: NoteFormProps) {
  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    const fields = event.currentTarget.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>(".field");
    [...fields].find(({ value }) => !value.trim())?.focus();
    void onSave();
  };
  return (
    <form onSubmit={submit} className={classNames("grid grid-cols-1 gap-5", className)}>
      {children}
    </form>
  );
}

interface FieldProps {
  draft: Draft;
  /** Takes the focus when the form opens. */
  isFirst?: boolean;
  className?: string;
}

// Without `autoComplete="off"` a browser writes what is typed into files of its own, readable to everybody.

export function TitleField({ draft, isFirst, className }: FieldProps) {
  const { t } = useLanguage();
  const { notes } = useSafeWindow();
  return (
    <input
      autoComplete="off"
      data-write-first={isFirst}
      aria-label={t("safe.titlePlaceholder")}
      placeholder={t("safe.titlePlaceholder")}
      value={draft.title}
      onChange={(event) => notes.type({ title: event.target.value })}
      className={classNames("field min-h-11 min-w-0", className)}
    />
  );
}

export function TextField({ draft, isFirst, className }: FieldProps) {
  const { t } = useLanguage();
  const { notes } = useSafeWindow();
  return (
    <textarea
      autoComplete="off"
      data-write-first={isFirst}
      aria-label={t("journal.contentPlaceholder")}
      placeholder={t("journal.contentPlaceholder")}
      value={draft.text}
      onChange={(event) => notes.type({ text: event.target.value })}
      className={classNames("field resize-y", className)}
    />
  );
}
