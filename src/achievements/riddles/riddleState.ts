import { type LanguageCode, pick } from "#/lib/text";
import { DAILY_RIDDLES, FINAL_RIDDLE } from "./riddles";

const STATUSES = ["idle", "offer", "active", "completed", "declined", "aborted"] as const;
const TRIGGERS = ["avatar_clicker", "binary_master"] as const;
const ABORT_REASONS = ["user", "timeout"] as const;
export type AbortReason = (typeof ABORT_REASONS)[number];

export interface RiddleState {
  status: (typeof STATUSES)[number];
  /** 0 to 7: the daily riddles; 8: the final one; 9: past the end. */
  currentIndex: number;
  hintsUsed: number;
  /** The steps for which a hint was taken. */
  hintedQuestions: readonly number[];
  /** Skipped or timed out. */
  skipCount: number;
  /** Until then the open question can be answered. */
  activeQuestionExpiresAt: string | null;
  lastPromptAt?: string | undefined;
  /** The achievement that led to the offer. */
  triggeredBy?: (typeof TRIGGERS)[number] | undefined;
  optedInAt?: string | undefined;
  completedAt?: string | undefined;
  abortReason?: AbortReason | undefined;
  rewardGiven?: boolean | undefined;
}

/** The question of the current step, for its reader. */
export interface RiddlePrompt {
  type: "step" | "final";
  label: string;
  question: string;
  hint: string;
  solutions: string[];
}

export const RIDDLE_STEP_COUNT = DAILY_RIDDLES.length + 1;
export const RIDDLE_ANSWER_WINDOW_MS = 300_000;
export const RIDDLE_PROMPT_INTERVAL_MS = 86_400_000;
export const RIDDLE_HINTS = 3;
/** As many skipped questions end the journey. */
export const RIDDLE_SKIPS = 3;

export const DEFAULT_RIDDLE_STATE: RiddleState = {
  status: "idle",
  currentIndex: 0,
  hintsUsed: 0,
  hintedQuestions: [],
  skipCount: 0,
  activeQuestionExpiresAt: null,
};

const oneOf = <T extends string>(values: readonly T[], value: unknown): T | undefined =>
  values.find((each) => each === value);
const count = (value: unknown, max: number): number =>
  Number.isInteger(value) ? Math.min(max, Math.max(0, value as number)) : 0;
const time = (value: unknown): string | undefined =>
  typeof value === "string" && !Number.isNaN(Date.parse(value)) ? value : undefined;

/** A field of the wrong kind counts as missing. */
export function readRiddleState(stored: unknown): RiddleState {
  const record = (typeof stored === "object" && stored ? stored : {}) as Partial<Record<string, unknown>>;
  const hinted: unknown[] = Array.isArray(record.hintedQuestions) ? record.hintedQuestions : [];
  return {
    status: oneOf(STATUSES, record.status) ?? DEFAULT_RIDDLE_STATE.status,
    currentIndex: count(record.currentIndex, RIDDLE_STEP_COUNT),
    hintsUsed: count(record.hintsUsed, RIDDLE_HINTS),
    hintedQuestions: hinted.filter((step): step is number => Number.isInteger(step)),
    skipCount: count(record.skipCount, RIDDLE_SKIPS),
    activeQuestionExpiresAt: time(record.activeQuestionExpiresAt) ?? null,
    lastPromptAt: time(record.lastPromptAt),
    triggeredBy: oneOf(TRIGGERS, record.triggeredBy),
    optedInAt: time(record.optedInAt),
    completedAt: time(record.completedAt),
    abortReason: oneOf(ABORT_REASONS, record.abortReason),
    rewardGiven: record.rewardGiven === true,
  };
}

/** A question can be answered now. */
export const isQuestionOpen = ({ status, currentIndex, activeQuestionExpiresAt }: RiddleState): boolean =>
  status === "active" && currentIndex < RIDDLE_STEP_COUNT && activeQuestionExpiresAt !== null;

/** The next question may be put: one a day. A clock that was ahead for a while keeps none back for longer. */
export const isQuestionDue = (state: RiddleState, now = Date.now()): boolean =>
  state.status === "active" &&
  state.currentIndex < RIDDLE_STEP_COUNT &&
  state.activeQuestionExpiresAt === null &&
  (state.lastPromptAt === undefined ||
    Math.abs(now - Date.parse(state.lastPromptAt)) >= RIDDLE_PROMPT_INTERVAL_MS);

const DAY_WORDS: Record<LanguageCode, string> = {
  de: "Tag",
  en: "Day",
  es: "Día",
  fr: "Jour",
  it: "Giorno",
};

export function promptOf({ status, currentIndex }: RiddleState, lang: string): RiddlePrompt | null {
  if (status !== "active" || currentIndex >= RIDDLE_STEP_COUNT) return null;
  const label = `${pick(lang, DAY_WORDS)} ${currentIndex + 1} / ${RIDDLE_STEP_COUNT}`;
  const riddle = DAILY_RIDDLES[currentIndex];
  const { question, hint } = riddle ?? FINAL_RIDDLE;
  return {
    type: riddle ? "step" : "final",
    label: `${label} — ${riddle?.letter ?? "Finale"}`,
    question: pick(lang, question),
    hint: pick(lang, hint),
    solutions: riddle ? Object.values(riddle.solutions).flat() : [FINAL_RIDDLE.solution],
  };
}

/** Case, accents and blanks around it don't count. */
export const normalizeRiddleAnswer = (text: string): string =>
  text
    .normalize("NFD")
    .replace(/\p{Diacritic}/gu, "")
    .toLowerCase()
    .trim();

/** "An anchor" is an anchor. */
const ARTICLE = /^(?:(?:der|die|das|eine?|the|an?|el|la|una?|le|une|il|lo|uno)\s+|(?:l|un)['’]\s*)/;

export function solves(text: string, solutions: readonly string[]): boolean {
  const answer = normalizeRiddleAnswer(text);
  const answers = [answer, answer.replace(ARTICLE, "")];
  return solutions.some((solution) => answers.includes(normalizeRiddleAnswer(solution)));
}
