import { TriangleAlert } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { useJournalPage } from "../context";

const TEXTS = {
  de: {
    title: "Ungespeicherte Änderungen",
    text: "Du hast ungespeicherte Änderungen. Möchtest du diese speichern oder verwerfen?",
    cancel: "Abbrechen",
    discard: "Verwerfen",
    save: "Speichern",
  },
  en: {
    title: "Unsaved Changes",
    text: "You have unsaved changes. Would you like to save or discard them?",
    cancel: "Cancel",
    discard: "Discard",
    save: "Save",
  },
};

/** Asks before a step leads away from unsaved text. */
export function UnsavedChangesDialog() {
  const texts = pick(useLanguage().lang, TEXTS);
  const { unsavedDialogOpen, cancelLeaving, discardAndLeave, saveAndLeave } = useJournalPage();
  if (!unsavedDialogOpen) return null;
  return (
    <Dialog label={texts.title} onClose={cancelLeaving}>
      <TriangleAlert aria-hidden className="mx-auto size-8 text-warm" />
      <h2 className="mt-3 text-center">{texts.title}</h2>
      <p className="mt-2 text-center text-text-secondary">{texts.text}</p>
      <div className="mt-6 flex flex-col-reverse gap-2">
        <Button look="plain" onClick={cancelLeaving}>
          {texts.cancel}
        </Button>
        <Button look="quiet" onClick={discardAndLeave}>
          {texts.discard}
        </Button>
        <Button onClick={() => void saveAndLeave()}>{texts.save}</Button>
      </div>
    </Dialog>
  );
}
