import { fill, type LanguageCode, pick } from "#/lib/text";
import { COVER_GAMES, type CoverGame } from "../coverGames";

/** On a phone a game starts when the app is opened again: the moment it is left can't be covered. */
interface Wording {
  desktop: string;
  phone: string;
}

interface FocusLossTexts {
  name: Wording;
  description: Wording;
  /** How a game hides the journal: "{how}". */
  playfully: string;
  withLogic: string;
  /** Under an option that the lock on focus loss keeps off. */
  lockIsOn: Wording;
  /** Under an option that another one keeps off. */
  otherIsOn: string;
}

const TEXTS: Record<LanguageCode, FocusLossTexts> = {
  de: {
    name: { desktop: "{name} bei Fokusverlust", phone: "{name} beim Wiederöffnen" },
    description: {
      desktop: "Spiele {name} wenn du in ein anderes Fenster klickst — versteckt den Inhalt {how}!",
      phone: "Startet {name} als Tarnung, sobald du die App wieder öffnest",
    },
    playfully: "spielerisch",
    withLogic: "mit Logik",
    lockIsOn: {
      desktop: '⚠️ Deaktiviert weil "Sperren bei Fokusverlust" aktiv ist',
      phone: '⚠️ Deaktiviert weil "Beim Verlassen der App sperren" aktiv ist',
    },
    otherIsOn: '⚠️ Deaktiviert weil "{name}" aktiv ist',
  },
  en: {
    name: { desktop: "{name} on focus loss", phone: "{name} on reopen" },
    description: {
      desktop: "Play {name} when you click into another window — hides content {how}!",
      phone: "Launches {name} as cover the moment you reopen the app",
    },
    playfully: "in a fun way",
    withLogic: "with logic",
    lockIsOn: {
      desktop: '⚠️ Disabled because "Lock on focus loss" is active',
      phone: '⚠️ Disabled because "Lock when leaving the app" is active',
    },
    otherIsOn: '⚠️ Disabled because "{name}" is active',
  },
  es: {
    name: { desktop: "{name} al perder el foco", phone: "{name} al reabrir" },
    description: {
      desktop: "Juega {name} cuando haces clic en otra ventana — ¡oculta el contenido {how}!",
      phone: "Inicia {name} como tapadera en cuanto vuelves a abrir la app",
    },
    playfully: "de forma divertida",
    withLogic: "con lógica",
    lockIsOn: {
      desktop: '⚠️ Desactivado porque "Bloquear al perder el foco" está activo',
      phone: '⚠️ Desactivado porque "Bloquear al salir de la app" está activo',
    },
    otherIsOn: '⚠️ Desactivado porque "{name}" está activo',
  },
  fr: {
    name: { desktop: "{name} à la perte de focus", phone: "{name} à la réouverture" },
    description: {
      desktop: "Joue à {name} quand tu cliques dans une autre fenêtre — cache le contenu {how} !",
      phone: "Lance {name} en guise de camouflage dès que tu rouvres l'appli",
    },
    playfully: "de façon ludique",
    withLogic: "avec logique",
    lockIsOn: {
      desktop: "⚠️ Désactivé car « Verrouiller à la perte du focus » est actif",
      phone: "⚠️ Désactivé car « Verrouiller en quittant l'application » est actif",
    },
    otherIsOn: "⚠️ Désactivé car « {name} » est actif",
  },
  it: {
    name: { desktop: "{name} alla perdita di focus", phone: "{name} alla riapertura" },
    description: {
      desktop: "Gioca a {name} quando clicchi in un'altra finestra — nasconde il contenuto {how}!",
      phone: "Avvia {name} come copertura non appena riapri l'app",
    },
    playfully: "in modo divertente",
    withLogic: "con la logica",
    lockIsOn: {
      desktop: '⚠️ Disattivato perché "Blocca alla perdita del focus" è attivo',
      phone: `⚠️ Disattivato perché "Blocca all'uscita dall'app" è attivo`,
    },
    otherIsOn: '⚠️ Disattivato perché "{name}" è attivo',
  },
};

const deviceOf = (onPhone: boolean): keyof Wording => (onPhone ? "phone" : "desktop");

/** The option's name without the game's picture. */
export const coverGameName = (lang: string, onPhone: boolean, game: CoverGame): string =>
  fill(pick(lang, TEXTS).name[deviceOf(onPhone)], { name: pick(lang, COVER_GAMES[game]) });

export const coverGameLabel = (lang: string, onPhone: boolean, game: CoverGame): string =>
  `${COVER_GAMES[game].emoji} ${coverGameName(lang, onPhone, game)}`;

export function coverGameDescription(lang: string, onPhone: boolean, game: CoverGame): string {
  const { description, playfully } = pick(lang, TEXTS);
  const name = pick(lang, COVER_GAMES[game]);
  return fill(description[deviceOf(onPhone)], {
    name: lang === "es" && !onPhone ? `a ${name}` : name,
    how: playfully,
  });
}

/** The windows speak as on the desktop, say what Sudoku hides with, and have a Spanish of their own. */
export function coverGameDescriptionInWindow(lang: string, game: CoverGame): string {
  const { description, playfully, withLogic } = pick(lang, TEXTS);
  const name = pick(lang, COVER_GAMES[game]);
  return fill(description.desktop, {
    name: lang === "es" && game === "ticTacToe" ? `al ${name}` : name,
    how: game === "sudoku" ? withLogic : playfully,
  });
}

export const lockOnBlurConflictHint = (lang: string, onPhone: boolean): string =>
  pick(lang, TEXTS).lockIsOn[deviceOf(onPhone)];

export const otherOptionConflictHint = (lang: string, name: string): string =>
  fill(pick(lang, TEXTS).otherIsOn, { name });
