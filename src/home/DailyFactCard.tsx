import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { localeOf, pick } from "#/lib/text";
import { getDailyFact } from "./dailyFact";

const TEXTS = {
  de: { eyebrow: "Täglicher Fakt", title: "Wusstest du schon?" },
  en: { eyebrow: "Daily Fact", title: "Did you know?" },
  es: { eyebrow: "Dato Diario", title: "¿Sabías que?" },
  fr: { eyebrow: "Fait du jour", title: "Le savais-tu ?" },
  it: { eyebrow: "Curiosità del giorno", title: "Lo sapevi?" },
};

/** One small thing worth knowing. It stays until the page is opened anew. */
export function DailyFactCard() {
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  const [today] = useState(() => new Date());
  const fact = getDailyFact(lang, today);
  if (!fact) return null;
  const date = today.toLocaleDateString(localeOf(lang), { day: "numeric", month: "short" });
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
