import { Link } from "react-router";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Glow } from "./Glow";
import { QuillabyMark } from "./QuillabyMark";

const TEXTS = {
  de: { title: "Diese Seite gibt es nicht", back: "Zurück zum Anfang" },
  en: { title: "There is no such page", back: "Back to the start" },
  es: { title: "Esta página no existe", back: "Volver al inicio" },
  fr: { title: "Cette page n’existe pas", back: "Retour au début" },
  it: { title: "Questa pagina non esiste", back: "Torna all’inizio" },
};

export function NoSuchPage() {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <main className="flex min-h-full flex-col items-center justify-center gap-6 px-5 text-center">
      <Glow />
      <QuillabyMark className="size-20 opacity-60" />
      <h1>{texts.title}</h1>
      <Link
        to="/"
        className="inline-flex h-11 items-center rounded-control bg-accent px-5 font-semibold text-on-accent"
      >
        {texts.back}
      </Link>
    </main>
  );
}
