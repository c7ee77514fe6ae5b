/*
 * Holds the words of the game in five languages. Components pick the entry for the current
 * language and look up stages, needs and kinds of care by the same keys that the pet's rules use.
 * Those keys come from the types in pet, so a new stage, need or kind of care doesn't compile
 * until each language has a word for it.
 */
import type { LanguageCode } from "#/lib/text";
import type { Care, GotchiStage, Need } from "./pet";

/**
 * No field is optional: a language that lacks one is a type error instead of a gap on the screen.
 */
interface GotchiTexts {
  stages: Record<GotchiStage, string>;
  /**
   * Stands right after the age in whole minutes, as in "Teen • 90 min", so it is a short unit and
   * not a sentence.
   */
  minutes: string;
  hatch: string;
  /**
   * Labels of the bars, where 100 is best. A full bar named hunger therefore means a pet that is
   * well fed.
   */
  needs: Record<Need, string>;
  care: Record<Care, string>;
  /**
   * This and wake share one button, which names what a click will do: sleep is shown while the pet
   * is awake, wake while it sleeps.
   */
  sleep: string;
  wake: string;
  evolution: string;
  died: string;
  restart: string;
  /**
   * Replaces the points and the bar once there is no further stage. The sparkles before it are
   * added by the component.
   */
  highest: string;
  /**
   * Shown together with the hint in place of the pet until the achievement is there; the hint
   * stands below in smaller type.
   */
  locked: string;
  hint: string;
}

/**
 * Keyed by LanguageCode, so a code added there needs its block here. The keys inside stay the same
 * in each language and only the values are translated: wash reads "Clean" in English.
 */
export const GOTCHI_TEXTS: Record<LanguageCode, GotchiTexts> = {
  de: {
    stages: {
      egg: "Ei",
      baby: "Baby",
      child: "Kind",
      teen: "Teenager",
      adult: "Erwachsen",
      elder: "Weise",
    },
    minutes: "Min",
    hatch: "Ausbrüten!",
    needs: { hunger: "Hunger", happiness: "Glück", energy: "Energie", hygiene: "Hygiene" },
    care: { feed: "Füttern", play: "Spielen", wash: "Waschen" },
    sleep: "Schlafen",
    wake: "Wecken",
    evolution: "Evolution",
    died: "Dein Gotchi ist leider gestorben... 😢",
    restart: "Neues Gotchi starten",
    highest: "Dein Gotchi hat die höchste Stufe erreicht!",
    locked: "Löse das Binär-Rätsel auf der Erfolge-Seite, um dein Quillaby Gotchi freizuschalten!",
    hint: "Tipp: Suche das Yin-Yang Symbol",
  },
  en: {
    stages: { egg: "Egg", baby: "Baby", child: "Child", teen: "Teen", adult: "Adult", elder: "Elder" },
    minutes: "min",
    hatch: "Hatch!",
    needs: { hunger: "Hunger", happiness: "Happiness", energy: "Energy", hygiene: "Hygiene" },
    care: { feed: "Feed", play: "Play", wash: "Clean" },
    sleep: "Sleep",
    wake: "Wake",
    evolution: "Evolution",
    died: "Your Gotchi has passed away... 😢",
    restart: "Start New Gotchi",
    highest: "Your Gotchi has reached the highest stage!",
    locked: "Solve the binary puzzle on the achievements page to unlock your Quillaby Gotchi!",
    hint: "Hint: Look for the Yin-Yang symbol",
  },
  es: {
    stages: {
      egg: "Huevo",
      baby: "Bebé",
      child: "Niño",
      teen: "Adolescente",
      adult: "Adulto",
      elder: "Anciano",
    },
    minutes: "min",
    hatch: "¡Incubar!",
    needs: { hunger: "Hambre", happiness: "Felicidad", energy: "Energía", hygiene: "Higiene" },
    care: { feed: "Comer", play: "Jugar", wash: "Lavar" },
    sleep: "Dormir",
    wake: "Despertar",
    evolution: "Evolución",
    died: "Tu Gotchi nos ha dejado... 😢",
    restart: "Empezar un nuevo Gotchi",
    highest: "¡Tu Gotchi ha alcanzado la etapa más alta!",
    locked: "¡Resuelve el acertijo binario en la página de logros para desbloquear tu Quillaby Gotchi!",
    hint: "Pista: busca el símbolo del yin y el yang",
  },
  fr: {
    stages: { egg: "Œuf", baby: "Bébé", child: "Enfant", teen: "Ado", adult: "Adulte", elder: "Ancien" },
    minutes: "min",
    hatch: "Faire éclore !",
    needs: { hunger: "Faim", happiness: "Bonheur", energy: "Énergie", hygiene: "Hygiène" },
    care: { feed: "Nourrir", play: "Jouer", wash: "Laver" },
    sleep: "Dormir",
    wake: "Réveiller",
    evolution: "Évolution",
    died: "Votre Gotchi nous a quittés... 😢",
    restart: "Adopter un nouveau Gotchi",
    highest: "Votre Gotchi a atteint le stade le plus élevé !",
    locked: "Résolvez l'énigme binaire sur la page des succès pour débloquer votre Quillaby Gotchi !",
    hint: "Indice : cherchez le symbole du yin et du yang",
  },
  it: {
    stages: {
      egg: "Uovo",
      baby: "Bebè",
      child: "Bambino",
      teen: "Adolescente",
      adult: "Adulto",
      elder: "Anziano",
    },
    minutes: "min",
    hatch: "Fai schiudere!",
    needs: { hunger: "Fame", happiness: "Felicità", energy: "Energia", hygiene: "Igiene" },
    care: { feed: "Nutri", play: "Gioca", wash: "Lava" },
    sleep: "Dormi",
    wake: "Sveglia",
    evolution: "Evoluzione",
    died: "Il tuo Gotchi ci ha lasciati... 😢",
    restart: "Inizia un nuovo Gotchi",
    highest: "Il tuo Gotchi ha raggiunto lo stadio più alto!",
    locked: "Risolvi l'enigma binario nella pagina dei traguardi per sbloccare il tuo Quillaby Gotchi!",
    hint: "Suggerimento: cerca il simbolo dello yin e yang",
  },
};
