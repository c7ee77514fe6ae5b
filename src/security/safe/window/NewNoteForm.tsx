import { Paperclip } from "lucide-react";
import { useEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { useSafeTour } from "../tour/context";
import type { CipherMethod } from "../vault/records";
import { BackBar } from "./BackBar";
import { useSafeWindow } from "./context";
import { focusBlank } from "./focusBlank";
import type { Draft } from "./draft";
import { DraftAttachments } from "./DraftAttachments";
import { NotePasswordSwitch } from "./NotePasswordSwitch";

const METHODS = [
  { id: "aes-256", name: "AES-256", hint: "maximum" },
  { id: "aes-128", name: "AES-128", hint: "faster" },
  { id: "chacha20", name: "ChaCha20", hint: "fastest" },
] as const satisfies { id: CipherMethod; name: string; hint: string }[];

function CipherChoice() {
  const { t } = useLanguage();
  const { notes } = useSafeWindow();
  const { method } = useStore(notes.state);
  return (
    <fieldset className="min-w-0">
      <legend className="mb-2 text-label font-semibold">{t("safe.encryption")}</legend>
      <div className="grid grid-cols-3 gap-2">
        {METHODS.map(({ id, name, hint }) => (
          <label
            key={id}
            className={classNames(
              "grid min-h-14 cursor-pointer content-center rounded-control border px-1 text-center transition-colors duration-150 has-focus-visible:outline-2 has-focus-visible:outline-accent-text",
              method === id ? "border-accent bg-accent-muted text-accent-text" : "border-line",
            )}
          >
            <input
              type="radio"
              name="safe-cipher"
              checked={method === id}
              onChange={() => notes.chooseMethod(id)}
              className="sr-only"
            />
            <span className="text-label font-semibold">{name}</span>
            <span className="text-tiny wrap-anywhere hyphens-auto text-text-secondary">
              {t(`safe.${hint}`)}
            </span>
          </label>
        ))}
      </div>
    </fieldset>
  );
}

export function NewNoteForm({ draft }: { draft: Draft }) {
  const { t } = useLanguage();
  const { notes, handleAttachmentPick } = useSafeWindow();
  // In the tour the example chat stands for this button.
  const isTour = useSafeTour().isActive;
  const { title, text, attachments, notePassword } = draft;
  const titleField = useRef<HTMLInputElement>(null);
  useEffect(() => {
    // On a touch screen it would bring up the keyboard before anybody asked for it.
    if (!isTour && matchMedia("(hover: hover)").matches) titleField.current?.focus();
  }, [isTour]);
  return (
    <>
      <BackBar />
      <form
        className="mx-auto grid max-w-2xl grid-cols-1 gap-5 p-5 md:p-8"
        onSubmit={(event) => {
          event.preventDefault();
          focusBlank(event.currentTarget);
          void notes.handleCreateNote();
        }}
      >
        <h2>{t("safe.newNote")}</h2>
        <CipherChoice />
        <NotePasswordSwitch
          password={notePassword}
          noteTitle={t("safe.newNote")}
          onChange={(password) => notes.typeNew({ notePassword: password })}
        />
        <input
          ref={titleField}
          aria-label={t("safe.titlePlaceholder")}
          placeholder={t("safe.titlePlaceholder")}
          value={title}
          onChange={(event) => notes.typeNew({ title: event.target.value })}
          className="field min-h-11"
        />
        <textarea
          aria-label={t("journal.contentPlaceholder")}
          placeholder={t("journal.contentPlaceholder")}
          value={text}
          onChange={(event) => notes.typeNew({ text: event.target.value })}
          className="field min-h-48 resize-y"
        />
        <DraftAttachments
          attachments={attachments}
          onChange={(list) => notes.typeNew({ attachments: list })}
        />
        <div className="flex flex-wrap gap-3">
          <Button
            look="quiet"
            data-safe-tour={isTour ? undefined : "whatsapp-import"}
            onClick={() => handleAttachmentPick(notes.attachToNew)}
          >
            <Paperclip aria-hidden="true" className="size-5" />
            {t("safe.attach")}
          </Button>
          <Button type="submit" className="grow">
            {t("safe.createButton")}
          </Button>
          <Button look="plain" className="max-sm:grow" onClick={notes.cancelNew}>
            {t("safe.cancel")}
          </Button>
        </div>
      </form>
    </>
  );
}
