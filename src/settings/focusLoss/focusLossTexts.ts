import { fill, type LanguageCode, pick } from "#/lib/text";
import { COVER_GAMES, type CoverGame } from "../coverGames";

/** On a phone a game starts when the app is opened again: the moment it is left can't be covered. */
interface Wording {
  desktop: string;
  phone: string;
}

const LABELS: Record<LanguageCode, Wording> = {
  de: { desktop: "{name} bei Fokusverlust", phone: "{name} beim Wiederöffnen" },
  en: { desktop: "{name} on focus loss", phone: "{name} on reopen" },
  es: { desktop: "{name} al perder el foco", phone: "{name} al reabrir" },
  fr: { desktop: "{name} à la perte de focus", phone: "{name} à la réouverture" },
  it: { desktop: "{name} alla perdita di focus", phone: "{name} alla riapertura" },
};

const DESCRIPTIONS: Record<LanguageCode, Wording> = {
  de: {
    desktop: "Spiele {name} wenn du in ein anderes Fenster klickst — versteckt den Inhalt spielerisch!",
    phone: "Startet {name} als Tarnung, sobald du die App wieder öffnest",
  },
  en: {
    desktop: "Play {name} when you click into another window — hides content in a fun way!",
    phone: "Launches {name} as cover the moment you reopen the app",
  },
  es: {
    desktop: "Juega a {name} cuando haces clic en otra ventana — ¡oculta el contenido de forma divertida!",
    phone: "Inicia {name} como tapadera en cuanto vuelves a abrir la app",
  },
  fr: {
    desktop: "Joue à {name} quand tu cliques dans une autre fenêtre — cache le contenu de façon ludique !",
    phone: "Lance {name} en guise de camouflage dès que tu rouvres l'appli",
  },
  it: {
    desktop: "Gioca a {name} quando clicchi in un'altra finestra — nasconde il contenuto in modo divertente!",
    phone: "Avvia {name} come copertura non appena riapri l'app",
  },
};

const LOCK_CONFLICTS: Record<LanguageCode, Wording> = {
  de: {
    desktop: '⚠️ Deaktiviert weil "Sperren bei Fokusverlust" aktiv ist',
    phone: '⚠️ Deaktiviert weil "Beim Verlassen der App sperren" aktiv ist',
  },
  en: {
    desktop: '⚠️ Disabled because "Lock on focus loss" is active',
    phone: '⚠️ Disabled because "Lock when leaving the app" is active',
  },
  es: {
    desktop: '⚠️ Desactivado porque "Bloquear al perder el foco" está activo',
    phone: '⚠️ Desactivado porque "Bloquear al salir de la app" está activo',
  },
  fr: {
    desktop: "⚠️ Désactivé car « Verrouiller à la perte du focus » est actif",
    phone: "⚠️ Désactivé car « Verrouiller en quittant l'application » est actif",
  },
  it: {
    desktop: '⚠️ Disattivato perché "Blocca alla perdita del focus" è attivo',
    phone: `⚠️ Disattivato perché "Blocca all'uscita dall'app" è attivo`,
  },
};

const wordingFor = (onPhone: boolean): keyof Wording => (onPhone ? "phone" : "desktop");

/** The option's name without the game's picture. */
export const coverGameName = (lang: string, onPhone: boolean, game: CoverGame): string =>
  fill(pick(lang, LABELS)[wordingFor(onPhone)], { name: pick(lang, COVER_GAMES[game]) });

export const coverGameLabel = (lang: string, onPhone: boolean, game: CoverGame): string =>
  `${COVER_GAMES[game].emoji} ${coverGameName(lang, onPhone, game)}`;

export const coverGameDescription = (lang: string, onPhone: boolean, game: CoverGame): string =>
  fill(pick(lang, DESCRIPTIONS)[wordingFor(onPhone)], { name: pick(lang, COVER_GAMES[game]) });

/** Stands under an option that the lock on focus loss keeps off. */
export const lockOnBlurConflictHint = (lang: string, onPhone: boolean): string =>
  pick(lang, LOCK_CONFLICTS)[wordingFor(onPhone)];
