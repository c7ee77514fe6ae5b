import { Link } from "react-router";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Glow } from "./Glow";
import { QuillabyMark } from "./QuillabyMark";

const TEXTS = {
  de: {
    title: "Diese Seite ist noch leer",
    text: "Hier kommt später etwas hin. Deine Einträge sind alle da.",
    back: "Zurück zum Anfang",
  },
  en: {
    title: "This page is still blank",
    text: "Something will be here later. Your entries are all there.",
    back: "Back to the start",
  },
  es: {
    title: "Esta página aún está en blanco",
    text: "Aquí habrá algo más adelante. Tus entradas siguen todas ahí.",
    back: "Volver al inicio",
  },
  fr: {
    title: "Cette page est encore blanche",
    text: "Elle se remplira plus tard. Tes entrées sont toutes là.",
    back: "Retour au début",
  },
  it: {
    title: "Questa pagina è ancora bianca",
    text: "Qui arriverà qualcosa più avanti. Le tue pagine ci sono tutte.",
    back: "Torna all'inizio",
  },
};

/** For addresses that lead nowhere, or not yet. */
export function NoSuchPage() {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <main className="flex min-h-full flex-col items-center justify-center gap-6 px-5 text-center">
      <Glow />
      <QuillabyMark className="size-20 opacity-60" />
      <div className="max-w-sm text-balance">
        <h1>{texts.title}</h1>
        <p className="mt-2 text-text-secondary">{texts.text}</p>
      </div>
      <Link
        to="/"
        className="inline-flex min-h-11 items-center rounded-control bg-accent px-5 py-2 font-semibold text-on-accent"
      >
        {texts.back}
      </Link>
    </main>
  );
}
