import { useEffect, useRef, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { registerFileQuestion } from "#/platform/share";
import { Button } from "#/ui/Button";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";

const TEXTS = {
  de: { ready: "Deine Datei ist fertig", save: "Datei speichern" },
  en: { ready: "Your file is ready", save: "Save the file" },
  es: { ready: "Tu archivo está listo", save: "Guardar el archivo" },
  fr: { ready: "Ton fichier est prêt", save: "Enregistrer le fichier" },
  it: { ready: "Il tuo file è pronto", save: "Salva il file" },
};

interface Question {
  share: () => Promise<void>;
  /** With what went wrong, or nothing when the file is out. */
  end: (error?: unknown) => void;
}

const CANCELED = new Error("Share canceled");

/** Whoever closes the share sheet, or presses again while it comes up, may still want the file. */
const isStillWanted = (error: Error) => error.name === "InvalidStateError" || /cancel/i.test(error.message);

/** On an iPhone's Home Screen, a file that took its time goes out only by another press. */
export function FileQuestion() {
  const { lang, t } = useLanguage();
  const [question, setQuestion] = useState<Question | null>(null);
  const saveButton = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    let endLast: Question["end"] | undefined;
    const unregister = registerFileQuestion(
      (share) =>
        new Promise((resolve, reject) => {
          endLast?.(CANCELED);
          endLast = (error) => {
            setQuestion(null);
            if (error) reject(error);
            else resolve();
          };
          setQuestion({ share, end: endLast });
        }),
    );
    return () => {
      unregister();
      endLast?.(CANCELED);
    };
  }, []);
  if (!question) return null;

  const { share, end } = question;
  const texts = pick(lang, TEXTS);
  return (
    // The avatar's builder gives out files, too.
    <Dialog
      title={texts.ready}
      onClose={() => end(CANCELED)}
      closesOnPressBeside={false}
      firstFocus={saveButton}
      layer={LAYERS.avatarBuilder}
    >
      <div className="pairs mt-6">
        <Button look="quiet" onClick={() => end(CANCELED)}>
          {t("general.cancel")}
        </Button>
        <Button
          ref={saveButton}
          onClick={() =>
            void share().then(
              () => end(),
              (error: Error) => isStillWanted(error) || end(error),
            )
          }
        >
          {texts.save}
        </Button>
      </div>
    </Dialog>
  );
}
