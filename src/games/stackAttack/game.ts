/*
 * Keeps a running game in a store and applies the pure rules to it. Player actions pass through
 * act and gravity through fall; both hand the new stack to play, which updates the best score and
 * the milestones. A landing that clears rows also starts two timers for what is shown briefly. The
 * caller drives it all: it calls fall with frame times and save when the game should be kept.
 */
import { noteFlag, readFlag, removeStored } from "#/lib/storage";
import { createStore } from "#/lib/store";
import type { Random } from "../frame/random";
import { isStepDue } from "../frame/steps";
import { noteBest, noteGame, readCount } from "../frame/stored";
import { type Clearing, hardDrop, move, newStack, softDrop, type Stack, step, turn } from "./rules";
import { readSavedStack } from "./savedGame";

const MARKED_MS = 300;
const PRAISE_MS = 1000;

const MILESTONES = [
  [5, "stackattack_level_5_achieved"],
  [10, "stackattack_level_10_achieved"],
  [20, "stackattack_level_20_achieved"],
] as const;

interface GameState {
  stack: Stack;
  best: number;
  /**
   * Player actions check this, but fall does not, so the caller has to hold fall back while it is
   * true.
   */
  isPaused: boolean;
  /** Shown for a moment in place of the well that is played on. */
  clearing: Clearing | null;
  /** What the last clearing landing is praised for. */
  praise: { rows: number; combo: number } | null;
}

/** Plays the saved game on, paused, or begins a new one. `onMilestone` hears of levels reached for the first time. */
export function createGame(random: Random, onMilestone: () => void) {
  const saved = readSavedStack();
  const state = createStore<GameState>({
    stack: saved ?? newStack(random),
    best: readCount("stackattack_best_score"),
    isPaused: saved !== undefined,
    clearing: null,
    praise: null,
  });
  // Also deletes a save that was refused, so that it is not read again.
  if (!saved) removeStored("stackattack_saved_state");
  let lastStep = performance.now();
  let endOfMarks: ReturnType<typeof setTimeout>;
  let endOfPraise: ReturnType<typeof setTimeout>;

  const play = (stack: Stack) => {
    // The rules return the same object when nothing changed, such as a move into a wall, so
    // comparing identity is enough to skip the update.
    if (stack === state.get().stack) return;
    state.set({ stack });
    if (stack.score > state.get().best) state.set({ best: noteBest("stackattack_best_score", stack.score) });
    noteLevel(stack.level);
  };
  const noteLevel = (level: number) => {
    // Goes through all marks, since a restored game may be past several: level 12 with none noted
    // marks 5 and 10 and calls onMilestone twice.
    for (const [reached, mark] of MILESTONES) {
      if (level < reached || readFlag(mark)) continue;
      noteFlag(mark);
      setTimeout(onMilestone, 100);
    }
  };
  noteLevel(state.get().stack.level);

  const show = (clearing: Clearing, combo: number) => {
    // Without this, the timer of an earlier clearing would cut a new one short: praise shown again
    // after 800 ms would vanish 200 ms later.
    clearTimeout(endOfMarks);
    clearTimeout(endOfPraise);
    state.set({ clearing, praise: { rows: clearing.rows.length, combo } });
    endOfMarks = setTimeout(() => state.set({ clearing: null }), MARKED_MS);
    endOfPraise = setTimeout(() => state.set({ praise: null }), PRAISE_MS);
  };
  const act = (change: (stack: Stack) => Stack) => () => {
    const { stack, isPaused } = state.get();
    if (!isPaused) play(change(stack));
  };

  return {
    state,
    left: act((stack) => move(stack, -1)),
    right: act((stack) => move(stack, 1)),
    turn: act(turn),
    softDrop: act(softDrop),
    hardDrop: act(hardDrop),
    pause: () => state.set({ isPaused: !state.get().isPaused }),

    /** Takes the next step if it is due; `now` is an animation frame's time. */
    fall: (now: number) => {
      const { stack } = state.get();
      if (!isStepDue(now, lastStep, stack.dropInterval)) return;
      // Counts from this frame instead of adding the interval, so a long gap leads to one step,
      // not a burst of them.
      lastStep = now;
      const next = step(stack, random);
      play(next.stack);
      if (next.clearing) show(next.clearing, next.stack.comboCount);
      if (!next.stack.activePiece) removeStored("stackattack_saved_state");
    },

    restart: () => {
      removeStored("stackattack_saved_state");
      // Gives the new first piece its full interval.
      lastStep = performance.now();
      // The stored value may be lower where writing failed, so the one in memory counts too.
      const best = Math.max(state.get().best, readCount("stackattack_best_score"));
      state.set({ stack: newStack(random), best, isPaused: false, clearing: null, praise: null });
    },

    save: () => {
      const { stack } = state.get();
      if (stack.activePiece) noteGame("stackattack_saved_state", stack);
      else removeStored("stackattack_saved_state");
    },
  };
}
