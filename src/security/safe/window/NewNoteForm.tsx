import { Paperclip } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { useSafeTour } from "../tour/context";
import type { CipherMethod } from "../vault/records";
import { BackBar } from "./BackBar";
import { useSafeWindow } from "./context";
import type { Draft } from "./draft";
import { DraftAttachments } from "./DraftAttachments";
import { NoteForm, TextField, TitleField } from "./NoteForm";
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
    // On a phone it unfolds under the finger that has pressed "New note".
    <fieldset data-deliberate="" className="min-w-0">
      <legend className="mb-2 text-label font-semibold">{t("safe.encryption")}</legend>
      <div className="grid grid-cols-[repeat(auto-fit,minmax(5.5em,1fr))] gap-2 text-label">
        {METHODS.map(({ id, name, hint }) => (
          <label
            key={id}
            className={classNames(
              "grid min-h-14 cursor-pointer content-center rounded-control border px-1 text-center transition-colors duration-150 has-focus-visible:outline-2 has-focus-visible:outline-accent-text forced-colors:has-checked:border-4",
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
  return (
    <>
      <BackBar />
      <NoteForm onSave={notes.handleCreateNote} className="mx-auto max-w-2xl p-5 md:p-8">
        <h2 tabIndex={-1} className="outline-none">
          {t("safe.newNote")}
        </h2>
        <CipherChoice />
        <NotePasswordSwitch
          password={draft.notePassword}
          noteTitle={t("safe.newNote")}
          onChange={(notePassword) => notes.type({ notePassword })}
        />
        <TitleField draft={draft} isFirst={!isTour} />
        <TextField draft={draft} className="min-h-48" />
        <DraftAttachments
          attachments={draft.attachments}
          onChange={(attachments) => notes.type({ attachments })}
        />
        <div className="flex flex-wrap gap-3">
          <Button
            look="quiet"
            data-safe-tour={isTour ? undefined : "whatsapp-import"}
            onClick={() => handleAttachmentPick(notes.attach)}
          >
            <Paperclip aria-hidden="true" className="size-5" />
            {t("safe.attach")}
          </Button>
          <Button type="submit" className="grow">
            {t("safe.createButton")}
          </Button>
          <Button look="plain" className="max-sm:grow" onClick={notes.forgetTyped}>
            {t("safe.cancel")}
          </Button>
        </div>
      </NoteForm>
    </>
  );
}
