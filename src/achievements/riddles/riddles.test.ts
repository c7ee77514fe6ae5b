import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import { onWindowEvent } from "#/lib/events";
import { type LanguageCode, SUPPORTED_LANGUAGES } from "#/lib/text";
import { createRiddleChallenge } from "./riddleChallenge";
import { DEFAULT_RIDDLE_STATE, promptOf, readRiddleState, solves } from "./riddleState";
import { DAILY_RIDDLES, FINAL_RIDDLE } from "./riddles";

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
const pass = (ms: number) => vi.setSystemTime(Date.now() + ms);
const settle = () => new Promise<void>((resolve) => setTimeout(resolve));

const grantItems = vi.fn();
const unlocked = vi.fn();
const stops: (() => void)[] = [];
/** Unlocks the journal. */
const open = () => {
  const challenge = createRiddleChallenge();
  stops.push(challenge.open());
  return challenge;
};
type Challenge = ReturnType<typeof open>;
const state = (challenge: Challenge) => challenge.get();

function begin(stored: object = {}): Challenge {
  localStorage.setItem("quillaby_riddle_state_v1", JSON.stringify({ status: "active", ...stored }));
  const challenge = open();
  challenge.putQuestion();
  return challenge;
}
/** Answers the riddles from the current one on, one a day. */
function answerAll(challenge: Challenge, lang: LanguageCode = "en"): void {
  for (const { solutions } of DAILY_RIDDLES.slice(state(challenge).currentIndex)) {
    expect(challenge.submitAnswer(solutions[lang][0] ?? "")).toEqual({ correct: true, isFinal: false });
    pass(DAY);
    challenge.putQuestion();
  }
  expect(challenge.submitAnswer("Quillaby ")).toEqual({ correct: true, isFinal: true });
}

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ toFake: ["Date"] });
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  grantItems.mockReset().mockResolvedValue({ success: true, results: [] });
  unlocked.mockReset();
  window.api = { avatar: { grantItems } } as unknown as Bridge;
  stops.push(onWindowEvent("achievement:unlock", unlocked));
});
afterEach(() => {
  for (const stop of stops.splice(0)) stop();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test("in every language the answers begin with the letters of the last one", () => {
  for (const lang of SUPPORTED_LANGUAGES) {
    const initials = DAILY_RIDDLES.map(({ solutions }) => solutions[lang][0]?.[0]?.toLowerCase());
    expect(initials.join(""), lang).toBe(FINAL_RIDDLE.solution);
  }
});

test.each([
  ["  LUMIÈRE ", 3, true],
  ["lumiere", 3, true],
  ["An anchor", 5, true],
  ["l’ancre", 5, true],
  ["il labirinto", 4, true],
  ["", 4, false],
  ["the", 5, false],
  ["anchors away", 5, false],
])("%j answers riddle %i: %s", (answer, currentIndex, isRight) => {
  const prompt = promptOf({ ...DEFAULT_RIDDLE_STATE, status: "active", currentIndex }, "fr");
  expect(solves(answer, prompt?.solutions ?? [])).toBe(isRight);
});

test("the offer comes when somebody returns or plays on, never at the moment of the find", () => {
  const first = open();
  pass(MINUTE);
  first.considerOffer(true, false);
  pass(2 * MINUTE);
  first.considerOffer(true, false);
  expect(state(first).status).toBe("idle");
  pass(MINUTE);
  first.considerOffer(true, true);
  expect(state(first)).toMatchObject({ status: "offer", triggeredBy: "avatar_clicker" });

  localStorage.removeItem("quillaby_riddle_state_v1");
  localStorage.removeItem("quillaby_riddle_eligible_since");
  const found = open();
  pass(1000);
  found.considerOffer(false, true);
  pass(1000);
  const back = open();
  back.considerOffer(false, true);
  expect(state(back)).toMatchObject({ status: "offer", triggeredBy: "binary_master" });
  back.declineChallenge();
  const later = open();
  later.considerOffer(true, true);
  later.acceptChallenge();
  expect(state(later).status).toBe("declined");
});

test.each(SUPPORTED_LANGUAGES)(
  "the whole journey in %s, a riddle a day, brings its reward once",
  async (lang) => {
    localStorage.setItem("quillaby_riddle_state_v1", JSON.stringify({ status: "offer" }));
    const challenge = open();
    challenge.acceptChallenge();
    challenge.putQuestion();
    const { activeQuestionExpiresAt } = state(challenge);
    expect(Date.parse(activeQuestionExpiresAt ?? "")).toBe(Date.now() + 5 * MINUTE);
    challenge.submitAnswer("Quiz");
    pass(DAY - 1000);
    challenge.putQuestion();
    expect(state(challenge).activeQuestionExpiresAt).toBeNull();
    pass(1000);
    challenge.putQuestion();
    answerAll(challenge, lang);
    await settle();
    open();
    await settle();
    expect(grantItems).toHaveBeenCalledOnce();
    expect(grantItems.mock.calls[0]?.[0]).toMatchObject([{ item_id: "snowFox" }, { item_id: "pixelBat" }]);
    expect(unlocked).toHaveBeenCalledExactlyOnceWith({ achievementId: "riddle_master" });
  },
);

test("a gift that fails is given at the next unlock", async () => {
  grantItems.mockRejectedValueOnce(new Error("offline"));
  grantItems.mockResolvedValueOnce({ success: false, error: "busy" });
  const challenge = begin({ currentIndex: 8, hintsUsed: 1 });
  challenge.submitAnswer("quillaby");
  for (const isGiven of [false, false, true, true]) {
    await settle();
    expect(readRiddleState(JSON.parse(localStorage.getItem("quillaby_riddle_state_v1") ?? ""))).toMatchObject(
      { status: "completed", rewardGiven: isGiven },
    );
    open();
  }
  expect(grantItems).toHaveBeenCalledTimes(3);
  expect(grantItems.mock.lastCall?.[0]).toHaveLength(1);
  expect(unlocked).not.toHaveBeenCalled();
});

test("three hints in all; the one that was taken stays", () => {
  const challenge = begin({ hintsUsed: 2, hintedQuestions: [1, 2] });
  expect([challenge.takeHint(), challenge.takeHint()]).toEqual([true, true]);
  expect(state(challenge)).toMatchObject({ hintsUsed: 3, hintedQuestions: [1, 2, 0] });
  challenge.skipQuestion();
  pass(DAY);
  challenge.putQuestion();
  challenge.submitAnswer("universe");
  pass(DAY);
  challenge.putQuestion();
  expect(state(challenge).currentIndex).toBe(2);
  expect(challenge.takeHint()).toBe(true);
  challenge.submitAnswer("idea");
  pass(DAY);
  challenge.putQuestion();
  expect(challenge.takeHint()).toBe(false);
});

test("the third question that is given up ends the journey, and so does the last riddle", () => {
  const challenge = begin({ skipCount: 1 });
  const { activeQuestionExpiresAt } = state(challenge);
  challenge.endQuestion(activeQuestionExpiresAt ?? "");
  expect(state(challenge)).toMatchObject({ status: "active", skipCount: 2, currentIndex: 1 });
  // Nothing is open: nothing can be lost.
  challenge.skipQuestion();
  pass(DAY);
  challenge.putQuestion();
  challenge.skipQuestion();
  expect(state(challenge)).toMatchObject({ status: "aborted", abortReason: "user", skipCount: 3 });

  const last = begin({ currentIndex: 8 });
  last.endQuestion(state(last).activeQuestionExpiresAt ?? "");
  expect(state(last)).toMatchObject({ status: "aborted", abortReason: "timeout", skipCount: 1 });
});

test("what one window has answered, the other's clock can't take back", () => {
  const here = begin();
  const there = open();
  const { activeQuestionExpiresAt } = state(there);
  here.submitAnswer("quiz");
  there.endQuestion(activeQuestionExpiresAt ?? "");
  there.skipQuestion();
  expect(there.submitAnswer("quiz").correct).toBe(false);
  expect(state(there)).toMatchObject({ currentIndex: 1, skipCount: 0 });
  expect(state(there)).toEqual(state(here));
});

test("on a full device the journey goes on in memory", () => {
  const challenge = begin();
  vi.spyOn(localStorage, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  answerAll(challenge);
  expect(state(challenge).status).toBe("completed");
});

test.each([
  "{",
  "null",
  "[]",
  '"active"',
  '{"status":7,"currentIndex":"3","hintedQuestions":{},"activeQuestionExpiresAt":"soon","skipCount":-4}',
])("a stored %s begins anew", (stored) => {
  localStorage.setItem("quillaby_riddle_state_v1", stored);
  expect(state(open())).toMatchObject(DEFAULT_RIDDLE_STATE);
});
