import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";

const TEXTS = {
  de: {
    title: "Das konnte gerade nicht geöffnet werden",
    text: "Deine Einträge sind sicher. Versuch es noch einmal, oder geh woanders hin.",
    retry: "Noch einmal versuchen",
  },
  en: {
    title: "This couldn't be opened just now",
    text: "Your entries are safe. Try again, or go somewhere else.",
    retry: "Try again",
  },
  es: {
    title: "No se ha podido abrir ahora",
    text: "Tus entradas están a salvo. Inténtalo de nuevo o ve a otra página.",
    retry: "Intentar de nuevo",
  },
  fr: {
    title: "Impossible d'ouvrir ceci pour le moment",
    text: "Tes entrées sont en sécurité. Réessaie, ou va sur une autre page.",
    retry: "Réessayer",
  },
  it: {
    title: "Non è stato possibile aprire la pagina",
    text: "Le tue pagine sono al sicuro. Riprova, o vai altrove.",
    retry: "Riprova",
  },
};

/** Stands in the place of a view that couldn't be fetched or drawn. */
export function ViewFailure({ onRetry }: { onRetry: () => void }) {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <div
      role="alert"
      className="mx-auto flex min-h-60 max-w-md animate-fade flex-col items-center justify-center gap-4 px-5 py-10 text-center text-balance"
    >
      <h2>{texts.title}</h2>
      <p className="text-text-secondary">{texts.text}</p>
      <Button onClick={onRetry}>{texts.retry}</Button>
    </div>
  );
}
