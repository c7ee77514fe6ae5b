import { noteFlag, noteText, readFlag } from "#/lib/storage";
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import { addToCount, readCount } from "../frame/stored";
import { type Board, chooseAnswer, EMPTY_BOARD, type Mark, put, type Result, resultOf } from "./rules";

const THINKING_MS = 500;

const SCORE_KEYS = { X: "tictactoe_player_score", O: "tictactoe_computer_score" } as const;

const WINS = [
  [1, "tictactoe_win_1_achieved", "tictactoe_win_1"],
  [10, "tictactoe_win_10_achieved", "tictactoe_win_10"],
] as const;

interface GameState {
  board: Board;
  toMove: Mark;
  result: Result | undefined;
  /** Wins since the scores were last reset. */
  scores: Record<Mark, number>;
}

export function createGame(random: Random, unlockAchievement: (id: string) => void) {
  const begin = { board: EMPTY_BOARD, toMove: "X", result: undefined } as const;
  const scores = { X: readCount(SCORE_KEYS.X), O: readCount(SCORE_KEYS.O) };
  const state = createStore<GameState>({ ...begin, scores });
  let answer: ReturnType<typeof setTimeout> | undefined;

  const showScore = (mark: Mark, score: number) =>
    state.set({ scores: { ...state.get().scores, [mark]: score } });

  const place = (cell: number, mark: Mark) => {
    const board = put(state.get().board, cell, mark);
    const result = resultOf(board);
    state.set({ board, result, toMove: mark === "X" ? "O" : "X" });
    if (!result || result.winner === "draw") return;
    const score = addToCount(SCORE_KEYS[mark], state.get().scores[mark]);
    showScore(mark, score);
    if (mark === "O") return;
    for (const [wins, flag, achievement] of WINS) {
      if (score < wins || readFlag(flag)) continue;
      noteFlag(flag);
      unlockAchievement(achievement);
    }
  };

  return {
    state,

    play: (cell: number) => {
      const { board, toMove, result } = state.get();
      if (toMove !== "X" || result || board[cell]) return;
      place(cell, "X");
      if (state.get().result) return;
      const reply = chooseAnswer(state.get().board, random);
      answer = setTimeout(() => place(reply, "O"), THINKING_MS);
    },

    /** The computer's answer belonged to the old board. */
    restart: () => {
      clearTimeout(answer);
      state.set(begin);
    },
    resetScores: () => {
      for (const mark of ["X", "O"] as const) {
        showScore(mark, 0);
        noteText(SCORE_KEYS[mark], "0");
      }
    },
    /** Drops the answer that is still to come. */
    close: () => clearTimeout(answer),
  };
}
