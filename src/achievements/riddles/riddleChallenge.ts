import { api } from "#/bridge/api";
import { sendWindowEvent } from "#/lib/events";
import { noteText, readStoredText } from "#/lib/storage";
import { createKeptRecord } from "#/lib/keptRecord";
import {
  type AbortReason,
  DEFAULT_RIDDLE_STATE,
  isQuestionDue,
  isQuestionOpen,
  promptOf,
  readRiddleState,
  RIDDLE_ANSWER_WINDOW_MS,
  RIDDLE_HINTS,
  RIDDLE_SKIPS,
  RIDDLE_STEP_COUNT,
  type RiddleState,
  solves,
} from "./riddleState";

const STATE_KEY = "quillaby_riddle_state_v1";
const LAST_LOGIN_KEY = "quillaby_riddle_last_login_at";
const ELIGIBLE_SINCE_KEY = "quillaby_riddle_eligible_since";
const OFFER_DELAY_MS = 180_000;

const isoNow = () => new Date().toISOString();

/**
 * A hidden journey of nine riddles, one a day, for whoever has found a secret achievement. It is offered once.
 * Made anew at each unlock of the journal.
 */
export function createRiddleChallenge() {
  const record = createKeptRecord<RiddleState>(
    STATE_KEY,
    readRiddleState,
    "[Riddle] Failed to load state, resetting.",
  );
  const previousLogin = Date.parse(readStoredText(LAST_LOGIN_KEY) ?? "");
  const openedAt = Date.now();
  let isGiving = false;

  /** Once. A grant that fails is tried again at the next unlock. */
  async function giveReward(): Promise<void> {
    const { status, rewardGiven, hintsUsed } = record.get();
    if (status !== "completed" || rewardGiven || isGiving) return;
    isGiving = true;
    const isPerfect = hintsUsed === 0;
    const items = (isPerfect ? ["snowFox", "pixelBat"] : ["snowFox"]).map((item_id) => ({
      item_type: "accessory",
      item_id,
      reason: "quillaby_riddle_reward",
    }));
    try {
      const { avatar } = api();
      // Some hosts know no such gifts, and answer nothing.
      if (avatar?.grantItems) {
        const answer = await avatar.grantItems(items);
        if (answer?.success === false) throw new Error(answer.error);
        if (isPerfect) sendWindowEvent("achievement:unlock", { achievementId: "riddle_master" });
      }
      record.change(() => ({ rewardGiven: true }));
    } catch (error) {
      console.error("[Riddle] Failed to grant avatar reward", error);
    } finally {
      isGiving = false;
    }
  }

  /** Gives up the open question. Another window may have answered it meanwhile: then nothing is lost. */
  function giveUp(reason: AbortReason, isMeant: (state: RiddleState) => boolean): void {
    record.change((state) => {
      if (!isQuestionOpen(state) || !isMeant(state)) return;
      const skipCount = state.skipCount + 1;
      const currentIndex = state.currentIndex + 1;
      const isOver = skipCount >= RIDDLE_SKIPS || currentIndex >= RIDDLE_STEP_COUNT;
      return {
        skipCount,
        currentIndex,
        activeQuestionExpiresAt: null,
        ...(isOver && { status: "aborted" as const, abortReason: reason }),
      };
    });
  }

  return {
    get: record.get,
    set: record.set,
    subscribe: record.subscribe,

    open(): () => void {
      noteText(LAST_LOGIN_KEY, new Date(openedAt).toISOString());
      void giveReward();
      return record.follow();
    },

    /** Never at the first look: whoever has just found the secret comes back first, or plays on for a while. */
    considerOffer(isAvatarClicker: boolean, isBinaryMaster: boolean): void {
      if (record.get().status !== "idle" || !(isAvatarClicker || isBinaryMaster)) return;
      const eligibleSince = Date.parse(readStoredText(ELIGIBLE_SINCE_KEY) ?? "");
      if (!(eligibleSince <= Date.now())) {
        noteText(ELIGIBLE_SINCE_KEY, isoNow());
        return;
      }
      const hasComeBack = previousLogin < eligibleSince && eligibleSince < openedAt;
      if (!hasComeBack && Date.now() - eligibleSince < OFFER_DELAY_MS) return;
      const triggeredBy = isAvatarClicker ? "avatar_clicker" : "binary_master";
      record.change(({ status }) => (status === "idle" ? { status: "offer", triggeredBy } : undefined));
    },

    acceptChallenge(): void {
      record.change(({ status }) =>
        status === "offer" ? { ...DEFAULT_RIDDLE_STATE, status: "active", optedInAt: isoNow() } : undefined,
      );
    },

    declineChallenge(): void {
      record.change(({ status }) =>
        status === "offer" ? { status: "declined", activeQuestionExpiresAt: null } : undefined,
      );
    },

    putQuestion(): void {
      record.change((state) => {
        const now = Date.now();
        if (!isQuestionDue(state, now)) return;
        return {
          lastPromptAt: new Date(now).toISOString(),
          activeQuestionExpiresAt: new Date(now + RIDDLE_ANSWER_WINDOW_MS).toISOString(),
        };
      });
    },

    skipQuestion: (reason: AbortReason = "user"): void => giveUp(reason, () => true),

    /** The time of this question has run out. */
    endQuestion: (expiresAt: string): void =>
      giveUp("timeout", ({ activeQuestionExpiresAt }) => activeQuestionExpiresAt === expiresAt),

    submitAnswer(text: string): { correct: boolean; isFinal: boolean } {
      const result = { correct: false, isFinal: false };
      record.change((state) => {
        const prompt = promptOf(state, "en");
        if (!prompt || !isQuestionOpen(state)) return;
        result.isFinal = prompt.type === "final";
        result.correct = solves(text, prompt.solutions);
        if (!result.correct) return;
        return {
          currentIndex: state.currentIndex + 1,
          activeQuestionExpiresAt: null,
          ...(result.isFinal && { status: "completed" as const, completedAt: isoNow() }),
        };
      });
      if (result.correct && result.isFinal) void giveReward();
      return result;
    },

    /** True when the current step has its hint; asking for it again costs nothing. */
    takeHint(): boolean {
      let isTaken = false;
      record.change((state) => {
        const { currentIndex, hintsUsed, hintedQuestions } = state;
        if (!isQuestionOpen(state)) return;
        isTaken = hintedQuestions.includes(currentIndex);
        if (isTaken || hintsUsed >= RIDDLE_HINTS) return;
        isTaken = true;
        return { hintsUsed: hintsUsed + 1, hintedQuestions: [...hintedQuestions, currentIndex] };
      });
      return isTaken;
    },
  };
}
