import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";

const TEXTS = {
  de: { message: "Deine Einträge konnten nicht geladen werden.", retry: "Noch einmal versuchen" },
  en: { message: "Your entries couldn't be loaded.", retry: "Try again" },
  es: { message: "No se pudieron cargar tus entradas.", retry: "Intentar de nuevo" },
  fr: { message: "Tes entrées n'ont pas pu être chargées.", retry: "Réessayer" },
  it: { message: "Non è stato possibile caricare le tue pagine.", retry: "Riprova" },
};

/** Stands in the entry's place when the journal couldn't be read. */
export function LoadFailure({ onRetry }: { onRetry: () => void }) {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <main className="mx-auto flex min-h-dvh max-w-md flex-col items-center justify-center gap-5 px-5 text-center">
      <p role="alert">{texts.message}</p>
      <Button onClick={onRetry}>{texts.retry}</Button>
    </main>
  );
}
