import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import { ProgressBar } from "#/ui/ProgressBar";
import { useSafeSession } from "./context";

const TITLES = {
  de: "Notizen werden neu verschlüsselt",
  en: "Encrypting your notes anew",
  es: "Cifrando tus notas de nuevo",
  fr: "Chiffrement de tes notes en cours",
  it: "Le tue note vengono cifrate di nuovo",
};

/** Covers the Safe while all notes go under another key. The window's root has it once, over everything. */
export function KeyChangeOverlay() {
  const { lang, t } = useLanguage();
  const { keyChange } = useStore(useSafeSession().state);
  if (!keyChange) return null;
  const title = pick(lang, TITLES);
  const { done, total } = keyChange;
  return (
    <Dialog title={title} layer={LAYERS.prompt} className="flex flex-col gap-4">
      <ProgressBar label={title} percent={total > 0 ? (done / total) * 100 : undefined} />
      <p role="status" className="text-label text-text-secondary">
        {done} / {total} · {t("safe.pleaseWait")}
      </p>
    </Dialog>
  );
}
