import type { LanguageCode } from "#/lib/text";

export type DemoId =
  | "theme-switch"
  | "version-check"
  | "mood-buttons"
  | "ant-rpg"
  | "nav-glow"
  | "notification-badge";

/** What a version is proudest of, with something to try. */
export interface ReleaseHighlight {
  title: string;
  description: string;
  animation: DemoId;
}

type Words = readonly [title: string, description: string];

const highlight = (
  animation: DemoId,
  words: Record<LanguageCode, Words>,
): Record<LanguageCode, ReleaseHighlight> => {
  const inLanguage = ([title, description]: Words) => ({ title, description, animation });
  return {
    de: inLanguage(words.de),
    en: inLanguage(words.en),
    es: inLanguage(words.es),
    fr: inLanguage(words.fr),
    it: inLanguage(words.it),
  };
};

export const RELEASE_HIGHLIGHTS = {
  lightTheme: highlight("theme-switch", {
    de: [
      "☀️ Neues helles Theme",
      "Dein Tagebuch kann jetzt hell sein. Leg den Schalter um und sieh, wie es dir steht.",
    ],
    en: ["☀️ New light theme", "Your journal can be bright now. Flip the switch and see how it suits you."],
    es: [
      "☀️ Nuevo tema claro",
      "Tu diario ahora puede ser luminoso. Mueve el interruptor y mira cómo te sienta.",
    ],
    fr: [
      "☀️ Nouveau thème clair",
      "Ton journal peut maintenant être clair. Bascule l'interrupteur et vois s'il te convient.",
    ],
    it: [
      "☀️ Nuovo tema chiaro",
      "Ora il tuo diario può essere luminoso. Sposta l'interruttore e guarda se ti piace.",
    ],
  }),
  version: highlight("version-check", {
    de: [
      "🔢 Version auf der Anmeldeseite",
      "Unten auf der Anmeldeseite steht, womit Quillaby gemacht ist. Fahr mit dem Zeiger darüber, und du siehst deine Version.",
    ],
    en: [
      "🔢 Version on the login page",
      "The foot of the login page tells what Quillaby is made with. Rest the pointer there to see your version.",
    ],
    es: [
      "🔢 Versión en la página de acceso",
      "Al pie de la página de acceso se lee con qué está hecho Quillaby. Pasa el puntero por encima y verás tu versión.",
    ],
    fr: [
      "🔢 Version sur la page de connexion",
      "En bas de la page de connexion, on lit avec quoi Quillaby est fait. Passe le pointeur dessus, et tu vois ta version.",
    ],
    it: [
      "🔢 Versione nella pagina di accesso",
      "In fondo alla pagina di accesso c'è scritto con cosa è fatto Quillaby. Passaci sopra il puntatore e vedrai la tua versione.",
    ],
  }),
  moods: highlight("mood-buttons", {
    de: [
      "😊 Stimmungen mit Farbe",
      "Die Stimmungsknöpfe haben einen neuen Look, und dein Konto hat ein eigenes Menü. Probier beides aus.",
    ],
    en: [
      "😊 Moods with color",
      "The mood buttons have a new look, and your account has a menu of its own. Try them both.",
    ],
    es: [
      "😊 Ánimos con color",
      "Los botones de ánimo tienen un nuevo aspecto y tu cuenta tiene su propio menú. Prueba ambos.",
    ],
    fr: [
      "😊 Des humeurs en couleur",
      "Les boutons d'humeur ont un nouveau style, et ton compte a son propre menu. Essaie les deux.",
    ],
    it: [
      "😊 Umori a colori",
      "I pulsanti dell'umore hanno un nuovo aspetto e il tuo account ha un menu tutto suo. Provali entrambi.",
    ],
  }),
  ants: highlight("ant-rpg", {
    de: [
      "🐜 Ameisen mit Leveln und Kampf",
      "Deine Ameisen sammeln Erfahrung, steigen auf und verteidigen ihr Nest. Schau nach, wie weit sie kommen.",
    ],
    en: [
      "🐜 Ants with levels and combat",
      "Your ants gather experience, rise through levels and defend their nest. See how far they get.",
    ],
    es: [
      "🐜 Hormigas con niveles y combate",
      "Tus hormigas ganan experiencia, suben de nivel y defienden su nido. Mira hasta dónde llegan.",
    ],
    fr: [
      "🐜 Des fourmis qui combattent et progressent",
      "Tes fourmis gagnent de l'expérience, montent de niveau et défendent leur nid. Vois jusqu'où elles vont.",
    ],
    it: [
      "🐜 Formiche con livelli e battaglie",
      "Le tue formiche fanno esperienza, salgono di livello e difendono il nido. Guarda fin dove arrivano.",
    ],
  }),
  navigation: highlight("nav-glow", {
    de: [
      "✨ Navigation, die antwortet",
      "Die Knöpfe bewegen sich unter dem Zeiger und leuchten beim Klick auf. Probier es in der Seitenleiste aus.",
    ],
    en: [
      "✨ Navigation that answers",
      "The buttons move under the pointer and glow when clicked. Try it in the sidebar.",
    ],
    es: [
      "✨ Navegación que responde",
      "Los botones se mueven bajo el puntero y brillan al pulsarlos. Pruébalo en la barra lateral.",
    ],
    fr: [
      "✨ Une navigation qui répond",
      "Les boutons bougent sous le pointeur et brillent au clic. Essaie dans la barre latérale.",
    ],
    it: [
      "✨ Una navigazione che risponde",
      "I pulsanti si muovono sotto il puntatore e si illuminano al clic. Provalo nella barra laterale.",
    ],
  }),
};
