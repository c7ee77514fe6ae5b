/*
 * Holds the words shown around the ant game in each language, typed so that the compiler finds a
 * missing language, label or level name.
 */
import type { LanguageCode } from "#/lib/text";
import type { AntLevel } from "./tables";

interface AntTexts {
  /**
   * Short and in capitals in every language, like its counterpart below.
   */
  on: string;
  off: string;
  /**
   * In German, Spanish, French and Italian these are victories, not killings; a new language can
   * choose either.
   */
  kills: string;
  enemies: string;
  level: string;
  /** Before the colors of all levels. */
  legend: string;
  /**
   * The keys come from the level table. A level with a new name there doesn't compile until each
   * language names it here, and a renamed one has to change in both places. The names are feminine
   * where the language marks it, as the word for ant is.
   */
  levels: Record<AntLevel["name"], string>;
  /** The notice about the ant for the avatar. */
  unlocked: { title: string; message: string };
}

/**
 * Looked up by language code, with no fallback between languages: each entry has to be complete.
 * The colon belongs to the legend's text because its spacing differs, as French puts a space
 * before it. The notices speak to the player informally, with "du" and "tu", which a new
 * translation should keep up.
 */
export const ANT_TEXTS: Record<LanguageCode, AntTexts> = {
  de: {
    on: "AN",
    off: "AUS",
    kills: "Siege",
    enemies: "Feinde",
    level: "Höchstes Level",
    legend: "Level:",
    levels: {
      worker: "Arbeiterin",
      swift: "Flinke",
      fighter: "Kämpferin",
      warrior: "Kriegerin",
      veteran: "Veteranin",
      elite: "Elite",
      champion: "Champion",
      legendary: "Legende",
    },
    unlocked: {
      title: "🐜 Ameise freigeschaltet!",
      message: "Du hast die legendäre Ameise für deinen Avatar freigeschaltet!",
    },
  },
  en: {
    on: "ON",
    off: "OFF",
    kills: "Kills",
    enemies: "Enemies",
    level: "Highest level",
    legend: "Level:",
    levels: {
      worker: "Worker",
      swift: "Swift",
      fighter: "Fighter",
      warrior: "Warrior",
      veteran: "Veteran",
      elite: "Elite",
      champion: "Champion",
      legendary: "Legendary",
    },
    unlocked: {
      title: "🐜 Ant Unlocked!",
      message: "You unlocked the legendary ant for your avatar!",
    },
  },
  es: {
    on: "SÍ",
    off: "NO",
    kills: "Victorias",
    enemies: "Enemigos",
    level: "Nivel más alto",
    legend: "Nivel:",
    levels: {
      worker: "Obrera",
      swift: "Veloz",
      fighter: "Luchadora",
      warrior: "Guerrera",
      veteran: "Veterana",
      elite: "Élite",
      champion: "Campeona",
      legendary: "Legendaria",
    },
    unlocked: {
      title: "🐜 ¡Hormiga desbloqueada!",
      message: "¡Has desbloqueado la hormiga legendaria para tu avatar!",
    },
  },
  fr: {
    on: "OUI",
    off: "NON",
    kills: "Victoires",
    enemies: "Ennemis",
    level: "Niveau le plus élevé",
    legend: "Niveau :",
    levels: {
      worker: "Ouvrière",
      swift: "Rapide",
      fighter: "Combattante",
      warrior: "Guerrière",
      veteran: "Vétérane",
      elite: "Élite",
      champion: "Championne",
      legendary: "Légendaire",
    },
    unlocked: {
      title: "🐜 Fourmi débloquée !",
      message: "Tu as débloqué la fourmi légendaire pour ton avatar !",
    },
  },
  it: {
    on: "SÌ",
    off: "NO",
    kills: "Vittorie",
    enemies: "Nemici",
    level: "Livello più alto",
    legend: "Livello:",
    levels: {
      worker: "Operaia",
      swift: "Rapida",
      fighter: "Lottatrice",
      warrior: "Guerriera",
      veteran: "Veterana",
      elite: "Élite",
      champion: "Campionessa",
      legendary: "Leggendaria",
    },
    unlocked: {
      title: "🐜 Formica sbloccata!",
      message: "Hai sbloccato la formica leggendaria per il tuo avatar!",
    },
  },
};
