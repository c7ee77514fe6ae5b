import { fill, pick } from "#/lib/text";
import { COVER_GAMES, type CoverGame } from "../../coverGames";

/** The windows describe the games a little differently from the list, and say what Sudoku hides with. */
const TEXTS = {
  de: {
    text: "Spiele {name} wenn du in ein anderes Fenster klickst — versteckt den Inhalt {how}!",
    fun: "spielerisch",
    logic: "mit Logik",
  },
  en: {
    text: "Play {name} when you click into another window — hides content {how}!",
    fun: "in a fun way",
    logic: "with logic",
  },
  es: {
    text: "Juega {name} cuando haces clic en otra ventana — ¡oculta el contenido {how}!",
    fun: "de forma divertida",
    logic: "con lógica",
  },
  fr: {
    text: "Joue à {name} quand tu cliques dans une autre fenêtre — cache le contenu {how} !",
    fun: "de façon ludique",
    logic: "avec logique",
  },
  it: {
    text: "Gioca a {name} quando clicchi in un'altra finestra — nasconde il contenuto {how}!",
    fun: "in modo divertente",
    logic: "con la logica",
  },
};

export function describeInWindow(lang: string, game: CoverGame): string {
  const { text, fun, logic } = pick(lang, TEXTS);
  const name = pick(lang, COVER_GAMES[game]);
  return fill(text, {
    name: lang === "es" && game === "ticTacToe" ? `al ${name}` : name,
    how: game === "sudoku" ? logic : fun,
  });
}
