import { noteFlag, readFlag } from "#/lib/storage";
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import { noteBest, readCount } from "../frame/stored";
import { addTile, type Board, canMove, type Direction, newBoard, slide } from "./rules";

/** Held keys and quick swipes give one move within this time. */
const LOCK_MS = 150;

const MILESTONES = [
  [128, "reached_2048_128"],
  [512, "reached_2048_512"],
  [2048, "reached_2048_2048"],
] as const;

interface GameState {
  board: Board;
  score: number;
  best: number;
  isOver: boolean;
  /** The first 2048 of this device is on the board. */
  hasWon: boolean;
}

export function createGame(random: Random) {
  const begin = () => ({ board: newBoard(random), score: 0, isOver: false, hasWon: false });
  const state = createStore<GameState>({ ...begin(), best: readCount("game2048_best_score") });
  const handled = new Set<number>();
  let isLocked = false;

  const noteMilestones = (board: Board) => {
    for (const [value, mark] of MILESTONES) {
      if (handled.has(value) || !board.some((row) => row.includes(value))) continue;
      handled.add(value);
      if (readFlag(mark)) continue;
      noteFlag(mark);
      if (value === 2048) state.set({ hasWon: true });
    }
  };

  return {
    state,
    restart: () => state.set(begin()),
    move: (direction: Direction) => {
      const { board, score, best, isOver } = state.get();
      if (isLocked || isOver) return;
      isLocked = true;
      setTimeout(() => (isLocked = false), LOCK_MS);
      const slid = slide(board, direction);
      if (!slid.hasMoved) return;
      const next = addTile(slid.board, random);
      const nextScore = score + slid.gain;
      state.set({ board: next, score: nextScore, isOver: !canMove(next) });
      noteMilestones(next);
      if (nextScore > best) state.set({ best: noteBest("game2048_best_score", nextScore) });
    },
  };
}
