/** Games that can hide the journal when its window loses the focus, in the order they are offered. */
export const COVER_GAMES = {
  snake: { emoji: "🐍", de: "Snake", en: "Snake", es: "Snake", fr: "Snake", it: "Snake" },
  ticTacToe: { emoji: "⭕", de: "3 Gewinnt", en: "Tic-Tac-Toe", es: "3 en Raya", fr: "Morpion", it: "Tris" },
  game2048: { emoji: "🎯", de: "2048", en: "2048", es: "2048", fr: "2048", it: "2048" },
  sudoku: { emoji: "🧩", de: "Sudoku", en: "Sudoku", es: "Sudoku", fr: "Sudoku", it: "Sudoku" },
} as const;

export type CoverGame = keyof typeof COVER_GAMES;

export const COVER_GAME_IDS = Object.keys(COVER_GAMES) as CoverGame[];

/** The settings field that switches a cover game on. */
export const coverGameField = (game: CoverGame): `${CoverGame}OnBlur` => `${game}OnBlur`;
