import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { classNames } from "#/ui/classNames";
import { type EntriesValue, useEntries } from "./context";
import { entriesList } from "./entriesList";

const TEXTS = {
  de: {
    unreadable: "Deine Einträge konnten nicht geladen werden.",
    damaged:
      "Deine bisherigen Einträge konnten nicht gelesen werden. Ihre Datei ist beschädigt und bleibt auf diesem Gerät aufbewahrt.",
    retry: "Noch einmal versuchen",
    confirm: "Verstanden",
  },
  en: {
    unreadable: "Your entries couldn't be loaded.",
    damaged: "Your earlier entries couldn't be read. Their file is damaged and is kept on this device.",
    retry: "Try again",
    confirm: "Got it",
  },
  es: {
    unreadable: "No se pudieron cargar tus entradas.",
    damaged:
      "No se pudieron leer tus entradas anteriores. Su archivo está dañado y se conserva en este dispositivo.",
    retry: "Intentar de nuevo",
    confirm: "Entendido",
  },
  fr: {
    unreadable: "Tes entrées n'ont pas pu être chargées.",
    damaged:
      "Tes entrées précédentes n'ont pas pu être lues. Leur fichier est endommagé et reste conservé sur cet appareil.",
    retry: "Réessayer",
    confirm: "J'ai compris",
  },
  it: {
    unreadable: "Non è stato possibile caricare le tue pagine.",
    damaged:
      "Non è stato possibile leggere le tue pagine precedenti. Il loro file è danneggiato e resta conservato su questo dispositivo.",
    retry: "Riprova",
    confirm: "Ho capito",
  },
};

/** Entries are missing that were written: nobody may take the journal for an empty one. */
export const hasTrouble = ({ entries, error, isDamaged }: EntriesValue): boolean =>
  Boolean(isDamaged || (error && entries.length === 0));

/** Says why entries are missing. Nothing stands there while all could be read. */
export function EntriesTrouble({ className }: { className?: string }) {
  const texts = pick(useLanguage().lang, TEXTS);
  const value = useEntries();
  if (!hasTrouble(value)) return null;
  return (
    <section className={classNames("flex flex-col items-center gap-4 text-center", className)}>
      <p role="alert">{value.isDamaged ? texts.damaged : texts.unreadable}</p>
      {value.isDamaged ? (
        <Button onClick={entriesList.confirmDamage}>{texts.confirm}</Button>
      ) : (
        <Button onClick={() => void value.loadEntries()}>{texts.retry}</Button>
      )}
    </section>
  );
}
