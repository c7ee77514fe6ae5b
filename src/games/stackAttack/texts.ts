/*
 * Holds the game's labels in each language, typed so that a language without an entry, or an entry
 * without a label, does not compile.
 */
import type { LanguageCode } from "#/lib/text";

/**
 * The praise is a tuple of four because a piece is at most four blocks high, so one landing clears
 * four rows at most. The text for n rows stands at index n - 1: three rows at once are at index 2.
 */
interface StackTexts {
  pause: string;
  resume: string;
  tapToResume: string;
  /** One, two, three and four rows at once. */
  praise: readonly [string, string, string, string];
  move: string;
  turn: string;
  softDrop: string;
  hardDrop: string;
}

/**
 * Shared by all languages, so the four-row praise reads the same everywhere.
 */
const FOUR_ROWS = "STACK ATTACK!";

export const STACK_TEXTS: Record<LanguageCode, StackTexts> = {
  de: {
    pause: "Pause",
    resume: "Fortsetzen",
    tapToResume: "Tippe auf ▶ zum Fortsetzen",
    praise: ["EINFACH", "DOPPELT", "DREIFACH", FOUR_ROWS],
    move: "Bewegen",
    turn: "Drehen",
    softDrop: "Schneller",
    hardDrop: "Fallen",
  },
  en: {
    pause: "Pause",
    resume: "Resume",
    tapToResume: "Tap ▶ to resume",
    praise: ["SINGLE", "DOUBLE", "TRIPLE", FOUR_ROWS],
    move: "Move",
    turn: "Rotate",
    softDrop: "Soft drop",
    hardDrop: "Hard drop",
  },
  es: {
    pause: "Pausa",
    resume: "Continuar",
    tapToResume: "Toca ▶ para continuar",
    praise: ["SIMPLE", "DOBLE", "TRIPLE", FOUR_ROWS],
    move: "Mover",
    turn: "Girar",
    softDrop: "Más rápido",
    hardDrop: "Soltar",
  },
  fr: {
    pause: "Pause",
    resume: "Reprendre",
    tapToResume: "Touchez ▶ pour reprendre",
    praise: ["SIMPLE", "DOUBLE", "TRIPLE", FOUR_ROWS],
    move: "Déplacer",
    turn: "Tourner",
    softDrop: "Accélérer",
    hardDrop: "Lâcher",
  },
  it: {
    pause: "Pausa",
    resume: "Riprendi",
    tapToResume: "Tocca ▶ per riprendere",
    praise: ["SINGOLA", "DOPPIA", "TRIPLA", FOUR_ROWS],
    move: "Muovi",
    turn: "Ruota",
    softDrop: "Più veloce",
    hardDrop: "Lascia cadere",
  },
};
