import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";

const TEXTS = {
  de: {
    month: "Dezember 2025",
    weekday: "DO",
    tags: "#beispiel #tour",
    title: "Mein erster Eintrag",
    date: "12. Dezember 2025",
    text: "Dies ist ein Beispiel-Eintrag. Hier siehst du wie deine Journal-Einträge im Feed dargestellt werden...",
  },
  en: {
    month: "December 2025",
    weekday: "FRI",
    tags: "#example #tour",
    title: "My first entry",
    date: "December 12, 2025",
    text: "This is an example entry. Here you can see how your journal entries are displayed in the feed...",
  },
  es: {
    month: "diciembre de 2025",
    weekday: "VIE",
    tags: "#ejemplo #tour",
    title: "Mi primera entrada",
    date: "12 de diciembre de 2025",
    text: "Esta es una entrada de ejemplo. Así se ven las entradas de tu diario en la lista...",
  },
  fr: {
    month: "décembre 2025",
    weekday: "VEN",
    tags: "#exemple #visite",
    title: "Ma première entrée",
    date: "12 décembre 2025",
    text: "Ceci est un exemple. Voilà comment les entrées de ton journal apparaissent dans la liste...",
  },
  it: {
    month: "dicembre 2025",
    weekday: "VEN",
    tags: "#esempio #tour",
    title: "La mia prima pagina",
    date: "12 dicembre 2025",
    text: "Questa è una pagina di esempio. Così appaiono le pagine del tuo diario nell'elenco...",
  },
};

/** Something for the tour to point at while the journal is still empty. */
export function TourExampleCard() {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <section className="grid gap-3">
      <h2 className="eyebrow text-center">{texts.month}</h2>
      <div
        data-tour="entry-card"
        className="flex gap-4 rounded-card border border-dashed border-accent-text bg-card p-3 text-label opacity-75"
      >
        <div className="flex h-20 w-16 shrink-0 flex-col items-center justify-center rounded-control border border-dashed border-accent-text">
          <span className="text-tiny font-bold tracking-widest">{texts.weekday}</span>
          <span className="text-[26px] leading-tight font-bold">12</span>
        </div>
        <div className="grid content-start gap-1.5 py-1">
          <h3 className="text-body font-semibold">
            <span className="font-emoji">😊</span> {texts.title}
          </h3>
          <p className="text-small text-text-secondary">{texts.date}</p>
          <p className="text-text-secondary">{texts.text}</p>
          <p className="text-small text-text-secondary">{texts.tags}</p>
        </div>
      </div>
    </section>
  );
}
