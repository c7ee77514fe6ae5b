/*
 * Shows an alert when the globe can't be displayed, in one of five languages. A test for WebGL 2
 * splits it into two cases: with 3D graphics another attempt may succeed, so there is a retry
 * button, and without them the text names the device or browser as the reason and offers none. The
 * pointer to the console sits in a collapsed section either way.
 */
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";

/**
 * The languages carry the same keys, and the component reads them by name, so a new text has to be
 * added to all five.
 */
const TEXTS = {
  de: {
    title: "Der Globus konnte nicht geladen werden",
    text: "Der 3D-Globus kann nicht angezeigt werden.",
    no3D: "Dieses Gerät oder dieser Browser zeigt keine 3D-Grafik.",
    missing: "Vielleicht fehlt das Paket des Globus.",
    details: "Technische Details",
    hint: "In der Konsole steht mehr über den Fehler beim Laden.",
    retry: "Noch einmal versuchen",
  },
  en: {
    title: "Failed to load Globe Component",
    text: "Unable to load the 3D globe visualization.",
    no3D: "This device or browser shows no 3D graphics.",
    missing: "The globe package may be missing.",
    details: "Technical details",
    hint: "Check the console for more information about the import error.",
    retry: "Try again",
  },
  es: {
    title: "No se ha podido cargar el globo",
    text: "El globo en 3D no se puede mostrar.",
    no3D: "Este dispositivo o navegador no muestra gráficos en 3D.",
    missing: "Puede que falte el paquete del globo.",
    details: "Detalles técnicos",
    hint: "En la consola hay más información sobre el error de carga.",
    retry: "Intentar de nuevo",
  },
  fr: {
    title: "Impossible de charger le globe",
    text: "Le globe en 3D ne peut pas s'afficher.",
    no3D: "Cet appareil ou ce navigateur n'affiche pas de graphismes en 3D.",
    missing: "Le paquet du globe manque peut-être.",
    details: "Détails techniques",
    hint: "La console en dit plus sur l'erreur de chargement.",
    retry: "Réessayer",
  },
  it: {
    title: "Impossibile caricare il globo",
    text: "Il globo in 3D non si può mostrare.",
    no3D: "Questo dispositivo o browser non mostra grafica 3D.",
    missing: "Forse manca il pacchetto del globo.",
    details: "Dettagli tecnici",
    hint: "La console dice di più sull'errore di caricamento.",
    retry: "Riprova",
  },
};

/**
 * The canvas is not put into the page; it exists just to be asked. Where WebGL 2 is unavailable,
 * getContext answers with null.
 */
const has3DGraphics = () => document.createElement("canvas").getContext("webgl2") !== null;

/** Stands in the globe's place. The rest of the page goes on without it. */
export function GlobeLoadFailure({ onRetry }: { onRetry: () => void }) {
  const texts = pick(useLanguage().lang, TEXTS);
  // One answer picks both the sentence and the button, so the two can't contradict each other:
  // true gives the text about the missing package and a retry, false gives no3D without a button.
  const canRetry = has3DGraphics();
  return (
    <div
      role="alert"
      className="rounded-control border border-red-900 bg-slate-900 p-5 text-center text-label text-red-400"
    >
      <h3 className="text-body font-semibold">{texts.title}</h3>
      <p className="mt-2">
        {texts.text} {canRetry ? texts.missing : texts.no3D}
      </p>
      {canRetry && (
        <button type="button" className="mt-2 min-h-11 px-4 font-semibold underline" onClick={onRetry}>
          {texts.retry}
        </button>
      )}
      <details className="mt-2 text-small">
        <summary className="cursor-pointer py-2">{texts.details}</summary>
        {texts.hint}
      </details>
    </div>
  );
}
