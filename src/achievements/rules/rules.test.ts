/*
 * Checks the rule table from outside, by letting checkEntries and checkWholeJournal report the ids
 * they unlock. For each id in RULES a pair of inputs is kept, one that just misses and one that
 * just earns it. The small builders turn numbers, texts and dates into such inputs, and journalOf
 * makes entries of them and installs a matching window.api. The clock stands still at TODAY, and
 * the faked body class decides whether the tour is asked for first.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Bridge } from "#/bridge/contract";
import type { JournalEntry } from "#/journal/entry";
import { checkEntries, checkWholeJournal } from "./checkEntries";
import type { AchievementCheckStats } from "./figures";
import { RULES } from "./rules";

interface Given {
  entries?: Partial<JournalEntry>[];
  stats?: AchievementCheckStats;
  level?: number;
}

/**
 * The fixed present: entries without a date are written now, so back_to_the_future needs one from
 * 1 March or before.
 */
const TODAY = "2028-03-02T12:00:00.000Z";
let isPhone = true;
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(TODAY) });
  // Answers the same for whatever class is asked for, and reads isPhone at the time of the call,
  // so a test can switch it after this setup.
  vi.stubGlobal("document", { body: { classList: { contains: () => isPhone } } });
  vi.spyOn(console, "info").mockReturnValue();
});
afterEach(() => {
  // The last test turns this off and also stores a finished tour. Without both resets a later test
  // would start with another gate.
  isPhone = true;
  localStorage.clear();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Fills up the partial entries and puts journal and level behind window.api, replacing what an
 * earlier call installed there. The spread lets an entry override the defaults, and createdAt is
 * set once more after it, so that an explicit undefined can't displace the default. Without its
 * own updatedAt an entry counts as last changed when it was created.
 */
function journalOf({ entries = [], level = 0 }: Given): JournalEntry[] {
  const all = entries.map((entry, i): JournalEntry => {
    const createdAt = entry.createdAt ?? TODAY;
    return {
      id: String(i),
      title: "",
      content: "<p>two words</p>",
      updatedAt: createdAt,
      ...entry,
      createdAt,
    };
  });
  window.api = {
    level: { getUserLevel: async () => ({ currentLevel: level }) },
    db: { getAllEntries: async () => all },
  } as unknown as Bridge;
  return all;
}

/**
 * Gives the ids in the order in which they are reported. Figures from stats are handed over
 * directly, while the level reaches the check through window.api, which journalOf has set up
 * before checkEntries starts.
 */
async function earned(given: Given): Promise<string[]> {
  const ids: string[] = [];
  await checkEntries((id) => ids.push(id), journalOf(given), given.stats);
  return ids;
}

/**
 * The same partial object fills each place, which is harmless because journalOf copies it and
 * numbers the ids.
 */
const many = (count: number, entry: Partial<JournalEntry> = {}): Given => ({
  entries: Array.from({ length: count }, () => entry),
});
const one = (entry: Partial<JournalEntry>) => many(1, entry);
const stats = (figures: AchievementCheckStats): Given => ({ stats: figures });
const text = (content: string) => one({ content });
const structured = (mode: string, rest: object = {}) => ({
  content: JSON.stringify({ __mode: mode, ...rest }),
});
/**
 * Spreads the list into an object keyed by position: rated(10, 0, "9") stores {"0": 10, "1": 0,
 * "2": "9"}. The rating of text type is deliberate input, as is the 0.
 */
const rated = (...ratings: unknown[]) =>
  one(structured("monthly", { ratings: Object.assign({}, ratings) as object }));
const questions = (optional1Answer: string, optional2Answer: string) =>
  one(structured("quillaby", { data: { optional1Answer, optional2Answer } }));
const media = (type: "audio" | "image", count: number) =>
  one({ media: Array.from({ length: count }, () => ({ type, path: "", name: "", mime: "" })) });
const at = (createdAt: string, updatedAt = createdAt) => one({ createdAt, updatedAt });
/**
 * Leaves a space after the last word, so the border at 1000 also shows that this space isn't
 * counted as a word.
 */
const words = (count: number) => text(`<p>${"word ".repeat(count)}</p>`);
/**
 * A plain, a weekly and a monthly entry, the first two from today. The monthly one is updated
 * today in either case, so only its day of creation decides: 1 March misses, 2 March earns.
 */
const threeLooksBack = (monthlyDay: string): Given => ({
  entries: [
    {},
    structured("weekly"),
    { ...structured("monthly"), createdAt: `${monthlyDay}T12:00:00.000Z`, updatedAt: TODAY },
  ],
});

/** What just misses each achievement, and what just earns it. */
const BORDERS: Record<string, [misses: Given, earns: Given]> = {
  first_entry: [many(0), many(1)],
  entries_10: [many(9), many(10)],
  entries_50: [many(49), many(50)],
  entries_100: [many(99), many(100)],
  entries_365: [many(364), many(365)],
  streak_5: [stats({ currentStreak: 4 }), stats({ currentStreak: 5 })],
  streak_10: [stats({ currentStreak: 9 }), stats({ currentStreak: 10 })],
  streak_15: [stats({ currentStreak: 14 }), stats({ currentStreak: 15 })],
  streak_30: [stats({ currentStreak: 29 }), stats({ currentStreak: 30 })],
  streak_100: [stats({ currentStreak: 99 }), stats({ currentStreak: 100 })],
  level_5: [{ level: 4 }, { level: 5 }],
  level_10: [{ level: 9 }, { level: 10 }],
  level_25: [{ level: 24 }, { level: 25 }],
  level_42: [{ level: 41 }, { level: 42 }],
  // Only the rank that the level is in.
  rank_advanced: [{ level: 21 }, { level: 20 }],
  rank_professional: [{ level: 20 }, { level: 21 }],
  rank_expert: [{ level: 30 }, { level: 31 }],
  rank_platinum: [{ level: 51 }, { level: 50 }],
  rank_legend: [{ level: 50 }, { level: 51 }],
  first_weekly: [one(structured("monthly")), one(structured("weekly"))],
  first_monthly: [one(structured("weekly")), one(structured("monthly"))],
  monthly_5: [many(4, structured("monthly")), many(5, structured("monthly"))],
  first_quillaby: [one(structured("normal")), one(structured("quillaby"))],
  perfect_month: [rated(10, 9.9), rated(10, 0, "9")],
  perfect_ten: [rated(...Array(9).fill(10)), rated(...Array(10).fill(10))],
  triple_reflection: [threeLooksBack("2028-03-01"), threeLooksBack("2028-03-02")],
  midnight_writer: [at("2028-03-01T23:59:59.999Z"), at("2028-03-02T00:59:59.999Z")],
  // Words of neighbouring paragraphs run together.
  minimalist: [text("<p>two words</p>"), text("<p>one</p><p>&nbsp;</p>")],
  speed_demon: [words(999), words(1000)],
  christmas_entry: [
    at("2027-12-24T12:00:00.000Z", "2027-12-26T12:00:00.000Z"),
    at("2027-12-24T12:00:00.000Z", "2027-12-25T12:00:00.000Z"),
  ],
  new_year_entry: [at("2027-12-31T12:00:00.000Z"), at("2028-01-01T12:00:00.000Z")],
  leap_day_writer: [at("2028-02-28T12:00:00.000Z"), at("2028-02-29T12:00:00.000Z")],
  travel_50km: [stats({ totalDistance: 49.9 }), stats({ totalDistance: 50 })],
  travel_100km: [stats({ totalDistance: 99.9 }), stats({ totalDistance: 100 })],
  travel_500km: [stats({ totalDistance: 499.9 }), stats({ totalDistance: 500 })],
  travel_1000km: [stats({ totalDistance: 999.9 }), stats({ totalDistance: 1000 })],
  travel_50000km: [stats({ totalDistance: 49_999 }), stats({ totalDistance: 50_000 })],
  travel_100000km: [stats({ totalDistance: 99_999 }), stats({ totalDistance: 100_000 })],
  travel_500000km: [stats({ totalDistance: 499_999 }), stats({ totalDistance: 500_000 })],
  countries_1: [stats({ countriesCount: 0 }), stats({ countriesCount: 1 })],
  countries_3: [stats({ countriesCount: 2 }), stats({ countriesCount: 3 })],
  countries_5: [stats({ countriesCount: 4 }), stats({ countriesCount: 5 })],
  countries_10: [stats({ countriesCount: 9 }), stats({ countriesCount: 10 })],
  countries_20: [stats({ countriesCount: 19 }), stats({ countriesCount: 20 })],
  countries_50: [stats({ countriesCount: 49 }), stats({ countriesCount: 50 })],
  countries_100: [stats({ countriesCount: 99 }), stats({ countriesCount: 100 })],
  first_audio: [media("image", 1), media("audio", 1)],
  audio_5: [media("audio", 4), media("audio", 5)],
  audio_20: [media("audio", 19), media("audio", 20)],
  first_image: [media("audio", 1), media("image", 1)],
  image_5: [media("image", 4), media("image", 5)],
  image_20: [media("image", 19), media("image", 20)],
  image_50: [media("image", 49), media("image", 50)],
  main_tour_completed: [stats({ tour_completed: false }), stats({ tour_completed: true })],
  safe_tour_completed: [stats({ tour_completed: true }), stats({ safe_tour_completed: true })],
  back_to_the_future: [at(TODAY), at("2028-03-01T12:00:00.000Z")],
  custom_questions: [questions("Why?", " "), questions("Why?", "How?")],
};

test("every rule holds from its border on, and not before", async () => {
  // Compares the order of the keys, too. A new rule needs its pair here, at the same place as in
  // RULES.
  expect(Object.keys(BORDERS)).toEqual(Object.keys(RULES));
  for (const [id, [misses, earns]] of Object.entries(BORDERS)) {
    // Looks for the one id only, since an input may well earn others: 50 entries bring first_entry
    // and entries_10 along.
    expect(await earned(misses), `just missed: ${id}`).not.toContain(id);
    expect(await earned(earns), `just earned: ${id}`).toContain(id);
  }
});

test("the whole journal brings its own figures; an empty one earns nothing", async () => {
  const ids: string[] = [];
  const check = () => checkWholeJournal((id) => ids.push(id));
  // Level 60 would satisfy several level rules, so the empty result shows that a journal without
  // entries stops them all.
  journalOf({ level: 60 });
  await check();
  expect(ids).toEqual([]);

  // Two days at 25 each make exactly the 50 of travel_50km, and the same country twice counts as
  // one.
  const days = ["02", "01"].map((day) => ({
    createdAt: `2028-03-${day}T12:00:00.000Z`,
    distanceFromHome: 25,
    country: "Italia",
  }));
  // The third entry has neither a readable date nor whole JSON. It must not keep the other two
  // from being counted.
  journalOf({ entries: [...days, { createdAt: "nonsense", content: "{ half a" }], level: 60 });
  await check();
  // Level 60 passes all four level borders but lies in one rank only. The sequence is that of
  // RULES.
  expect(ids).toEqual([
    "first_entry",
    "level_5",
    "level_10",
    "level_25",
    "level_42",
    "rank_legend",
    "travel_50km",
    "countries_1",
    "back_to_the_future",
  ]);
});

test("a desktop user takes the tour first; what can't be read costs only its own rules", async () => {
  isPhone = false;
  // Ten entries would earn first_entry and entries_10, but on a desktop nothing is given before
  // the tour is done.
  expect(await earned(many(10))).toEqual([]);
  // The finished tour in the figures earns its own achievement, yet doesn't let the entry rules
  // through in the same check.
  expect(await earned({ ...many(10), stats: { tour_completed: true } })).toEqual(["main_tour_completed"]);
  // This stored mark, unlike the figure above, opens the way for the other rules.
  localStorage.setItem("quillaby_tour_completed", "true");
  const entries = journalOf(many(1));
  const failure = vi.spyOn(console, "error").mockReturnValue();
  // Has to come after journalOf, which installs a working getUserLevel. For the same reason
  // checkEntries is called directly here: earned would build the api anew.
  window.api.level.getUserLevel = () => Promise.reject(new Error("locked"));
  const ids: string[] = [];
  await checkEntries((id) => ids.push(id), entries);
  expect(ids).toEqual(["first_entry"]);
  expect(failure).toHaveBeenCalledOnce();
});
