/*
 * Checks the rules of the pet both through its pure functions and through whole games that read
 * and write localStorage. A fake clock starts each test at the same morning with empty storage, so
 * the time that passes is exactly what the test sets. Many expected numbers follow from the decay
 * rates and weights and have to be worked out again when those change.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createGame } from "./game";
import {
  careFor,
  DEFAULT_GOTCHI_STATE,
  type GotchiState,
  moodOf,
  newPet,
  rest,
  splitDayNightMinutes,
} from "./pet";

/**
 * Has to be the key under which savedPet keeps the pet; otherwise the prepared pets would not be
 * found.
 */
const KEY = "quillaby_gotchi_state";
/**
 * Built from local time, as the split into day and night reads the local hour. Half past seven
 * lies 30 minutes before the day begins.
 */
const MORNING = new Date(2026, 2, 10, 7, 30).getTime();
const DAY_MS = 24 * 3_600_000;
/**
 * A teen, because an egg refuses care and doesn't age on an open screen.
 */
const petWith = (patch: Partial<GotchiState>): GotchiState => ({
  ...newPet(MORNING),
  stage: "teen",
  ...patch,
});
/**
 * Takes anything, so that a test can also store a pet with missing fields.
 */
const store = (pet: unknown) => localStorage.setItem(KEY, JSON.stringify(pet));
const stored = (): GotchiState => JSON.parse(localStorage.getItem(KEY)!);

beforeEach(() => {
  vi.useFakeTimers({ now: MORNING });
  localStorage.clear();
});
afterEach(() => vi.useRealTimers());

test("day begins at eight", () => {
  expect(splitDayNightMinutes(MORNING, MORNING + 3_600_000)).toEqual({ dayMinutes: 30, nightMinutes: 30 });
  expect(splitDayNightMinutes(MORNING, MORNING + DAY_MS)).toEqual({ dayMinutes: 840, nightMinutes: 600 });
  expect(splitDayNightMinutes(MORNING, MORNING - 1)).toEqual({ dayMinutes: 0, nightMinutes: 0 });
});

// The 840 day and 600 night minutes weigh 84 + 30 = 114. Hunger loses 114 * 0.5 = 57 and ends at
// 43, while the age grows by the full 1440. Two days take 114 from hunger, more than the 100 there
// are.
test("a day alone makes a pet hungry, two kill even an egg, and the clock set back costs nothing", () => {
  store(petWith({ isSleeping: true }));
  vi.setSystemTime(MORNING + DAY_MS);
  const { pet } = createGame().state.get();
  expect(pet).toMatchObject({ hunger: 43, age: 1440, isSleeping: true, isDead: false });
  expect([pet.happiness, pet.energy, pet.hygiene].map(Math.round)).toEqual([66, 54, 77]);
  expect(stored()).toEqual(pet);

  vi.setSystemTime(MORNING);
  expect(createGame().state.get().pet).toEqual({ ...pet, lastUpdate: MORNING });

  store(petWith({ stage: "egg" }));
  vi.setSystemTime(MORNING + 2 * DAY_MS);
  const game = createGame();
  expect(game.state.get().pet).toMatchObject({ stage: "egg", isDead: true });
  game.hatch();
  expect(game.state.get().pet.stage).toBe("egg");
  game.restart();
  expect(stored()).toMatchObject({ stage: "egg", isDead: false, hunger: 100, birthTime: Date.now() });
});

// Hatching sets 10 points; one meal and one wash make 12. The second meal fails on the cooldown of
// 10 seconds. Washing waits 20, so after ten countdowns 10 are left.
test("an egg hatches, is fed once in ten seconds, and grows up with what it is given", () => {
  const game = createGame();
  expect(game.care("feed")).toBe(false);
  game.hatch();
  expect([game.care("feed"), game.care("feed"), game.care("wash")]).toEqual([true, false, true]);
  expect(stored()).toMatchObject({ stage: "baby", evolutionPoints: 12, hygiene: 100 });
  for (let second = 0; second < 10; second++) game.countDown();
  expect(game.state.get().cooldowns).toEqual({ feed: 0, play: 0, wash: 10 });
  expect(game.care("feed")).toBe(true);
  expect(careFor(petWith({ stage: "baby", evolutionPoints: 49 }), "feed", MORNING).stage).toBe("child");
  expect(careFor(petWith({ energy: 9 }), "play", MORNING).evolutionPoints).toBe(0);
});

// 49 rests of 2 make 98, still asleep. The fiftieth reaches 100, which wakes the pet and adds half
// a point.
test("whoever sleeps from nothing wakes after fifty rests, a little wiser", () => {
  let pet = petWith({ energy: 0, isSleeping: true });
  for (let i = 0; i < 49; i++) pet = rest(pet);
  expect(pet).toMatchObject({ energy: 98, isSleeping: true });
  expect(rest(pet)).toMatchObject({ energy: 100, isSleeping: false, evolutionPoints: 0.5 });
});

// The windows take turns every 5 seconds, and each call charges only the time since the shared
// lastUpdate. That makes 30 * 5 = 150 seconds, or 2.5 minutes at 0.5 each: 1.25 off the 35 after
// the meal.
test("a pet that is fed in one window doesn't starve in another", () => {
  store(petWith({ hunger: 10 }));
  const [forgotten, used] = [createGame(), createGame()];
  used.care("feed");
  for (let i = 0; i < 30; i++) {
    vi.advanceTimersByTime(5000);
    (i % 2 ? forgotten : used).liveOn();
  }
  // Two windows don't make it hungry twice.
  expect(stored()).toMatchObject({ isDead: false, hunger: expect.closeTo(35 - 1.25) });
});

// Playing costs 5 hunger, and 4 - 5 is held at 0. Death is decided only when time is applied, and
// the clock hasn't moved here: the check alone is enough.
test("care never kills; the next ten seconds may", () => {
  store(petWith({ hunger: 4 }));
  const game = createGame();
  game.care("play");
  expect(game.state.get().pet).toMatchObject({ hunger: 0, isDead: false });
  game.liveOn();
  expect(stored().isDead).toBe(true);
});

// The rows sit on the borders. 20 + 20 + 20 + 59 has a mean of 29.75, just under 30, while two
// needs at 0 and two at 100 give exactly 50, which is already content.
test.each([
  [{ hunger: 19 }, "sick"],
  [{ hunger: 20, happiness: 20, energy: 20, hygiene: 59 }, "sad"],
  [{ happiness: 0, energy: 0 }, "content"],
  [{ hygiene: 0, isSleeping: true }, "sleeping"],
  [{ isDead: true, isSleeping: true }, "dead"],
] as const)("with %j it looks %s", (patch, mood) => expect(moodOf(petWith(patch))).toBe(mood));

test("a stored pet that makes no sense is replaced by an egg, and missing fields are a new pet's", () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  // JSON.stringify would turn Infinity into null, so 1e999 is put into the text by hand; parsing
  // it gives Infinity. The last pet has a finite number, but no date can hold it.
  const wrong = [
    "{",
    "[]",
    JSON.stringify(petWith({ stage: "dragon" as never })),
    JSON.stringify({ ...petWith({}), hunger: "full" }),
    JSON.stringify(petWith({})).replace('"age":0', '"age":1e999'),
    JSON.stringify(petWith({ lastUpdate: -1e300 })),
  ];
  for (const text of wrong) {
    localStorage.setItem(KEY, text);
    expect(createGame().state.get().pet).toMatchObject({ stage: "egg", hunger: 100, lastUpdate: MORNING });
  }
  // The age and the needs left out come from the defaults. With lastUpdate at the present moment
  // no time is charged, and 0 points don't take the stage back.
  store({ stage: "adult", hunger: 50, lastUpdate: MORNING });
  expect(createGame().state.get().pet).toEqual({
    ...DEFAULT_GOTCHI_STATE,
    stage: "adult",
    hunger: 50,
    lastUpdate: MORNING,
  });
});
