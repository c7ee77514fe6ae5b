import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { getDailyFact } from "./dailyFact";

const TEXTS = {
  de: { eyebrow: "Täglicher Fakt", title: "Wusstest du schon?", locale: "de-DE" },
  en: { eyebrow: "Daily Fact", title: "Did you know?", locale: "en-US" },
  es: { eyebrow: "Dato Diario", title: "¿Sabías que?", locale: "es-ES" },
  fr: { eyebrow: "Fait du jour", title: "Le savais-tu ?", locale: "fr-FR" },
  it: { eyebrow: "Curiosità del giorno", title: "Lo sapevi?", locale: "it-IT" },
};

/** One small thing worth knowing. It stays until the page is opened anew. */
export function DailyFactCard() {
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  const [today] = useState(() => new Date());
  const fact = getDailyFact(lang, today);
  if (!fact) return null;
  const date = today.toLocaleDateString(texts.locale, { day: "numeric", month: "short" });
  return (
    <section className="card animate-fade p-5">
      <p className="eyebrow">
        {texts.eyebrow} · {date}
      </p>
      <h2 className="mt-1.5 text-[calc(var(--base-font-size)*1.4)]">{texts.title}</h2>
      <p className="mt-1 text-text-secondary">{fact}</p>
    </section>
  );
}
