/*
 * Checks the rules of the avatar builder: which looks chance may produce, what a change of gender
 * or accessory takes off, which accessory rows are offered to whom, and whether the offered names
 * are translated. The tests call the builder's functions directly with plain objects and render
 * nothing. Expected rows are written as short strings, so a case reads like the list a user would
 * see.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ACCESSORY_IDS } from "../accessories";
import { DEFAULT_AVATAR_CONFIG, EYE_COLORS, HAIR_COLORS, SKIN_TONES } from "../catalogue";
import { OUTFITS } from "../outfits";
import { AVATAR_PRESETS } from "../presets";
import { accessoryName, accessoryRows, type Wearer } from "./accessoryRows";
import {
  hairStylesFor,
  OFFERED_EYES,
  OFFERED_MOUTHS,
  randomizeAvatar,
  withAccessory,
  withGender,
} from "./looks";
import { optionName } from "../optionNames";

afterEach(() => vi.restoreAllMocks());

test("a look at random has only what may be worn", () => {
  const outfits = [{ value: "casual" }, { value: "hoodie" }];
  // Neither hat nor jetpack is among the accessories that a random look sets, so both must be gone
  // afterwards: the old set is replaced, not merged.
  const wearing = { ...DEFAULT_AVATAR_CONFIG, accessories: { wizardHat: true, jetpack: true } };
  const worn = { female: new Set<string>(), male: new Set<string>() };
  for (const gender of ["female", "male"] as const) {
    // Enough rounds that each permitted accessory turns up. The rarest, the beard, comes with a
    // chance of 0.3, so missing it 300 times in a row has odds of 0.7 to the power of 300.
    for (let i = 0; i < 300; i++) {
      // The last argument grants the Santa hat to the male look alone, which is why it is missing
      // from the female set below.
      const look = randomizeAvatar({ ...wearing, gender, autoMood: true }, outfits, gender === "male");
      expect(look).toMatchObject({ gender, autoMood: true, eyeColor: wearing.eyeColor });
      expect(hairStylesFor(gender).map(({ value }) => value)).toContain(look.hairStyle);
      expect(["casual", "hoodie"]).toContain(look.outfit);
      for (const [id, isOn] of Object.entries(look.accessories)) if (isOn) worn[gender].add(id);
    }
  }
  expect([...worn.female].toSorted()).toEqual(["bow", "earrings", "glasses"]);
  expect([...worn.male].toSorted()).toEqual(["beard", "glasses", "santaHat"]);
});

test("a change of gender or of one thing takes off only what can't stay", () => {
  const accessories = {
    glasses: true,
    sunglasses: true,
    santaHat: true,
    earrings: true,
    beard: true,
    jetpack: true,
  };
  const look = { ...DEFAULT_AVATAR_CONFIG, outfit: "dress", accessories };
  // The beard stays because the new gender may wear it. `bow` wasn't in the look at all, yet comes
  // out as an explicit `false`.
  expect(withGender(look, "male")).toMatchObject({
    outfit: "dress",
    hairStyle: "short-spiky",
    accessories: { ...accessories, earrings: false, bow: false },
  });
  const legend = withAccessory(look, "sudokuLegendSunglasses", true);
  expect(legend.accessories).toEqual({
    ...accessories,
    glasses: false,
    sunglasses: false,
    sudokuLegendSunglasses: true,
  });
  // Taking off works in one direction: the legend sunglasses remove ordinary glasses, but glasses
  // put on later leave them in place.
  expect(withAccessory(legend, "glasses", true).accessories).toMatchObject({
    glasses: true,
    sudokuLegendSunglasses: true,
  });
});

interface Case {
  wearer?: Partial<Wearer["config"]>;
  themeId?: string;
  held?: string[];
  unlocked?: string[];
  /**
   * The expected rows in the order offered, parted by spaces: a key, then a colon and its signs if
   * it has some. It also fills the test's title.
   */
  rows: string;
}

test.each<Case>([
  { rows: "earrings bow glasses" },
  { wearer: { gender: "male" }, rows: "glasses beard" },
  { themeId: "sunset", rows: "earrings bow glasses sunglasses" },
  { wearer: { accessories: { sunglasses: true } }, rows: "earrings bow glasses sunglasses" },
  {
    held: ["christmas_spirit", "beta_tester_special", "antsim_food_15000"],
    rows: "earrings bow glasses santaHat walkingDog:🎖️ ant:🏆👑",
  },
  {
    held: ["beta_tester_special", "antsim_food_15000"],
    unlocked: ["walkingDog", "ant"],
    rows: "earrings bow glasses walkingDog:🎖️ ant:🏆🎫",
  },
  {
    unlocked: ["catPet", "walkingDog", "ant", "santaHat", "owlPet", "squirrel"],
    rows: "earrings bow glasses santaHat:🎫 walkingDog:🛒🛒 squirrel:🎁🎫 ant:🎁🎫 owlPet:🛍️ catPet:🛍️",
  },
])(
  "things to wear are offered to those who may: $rows",
  ({ rows, wearer, themeId = "classic", held = [], unlocked = [] }) => {
    // Starts from a female wearer with nothing on; a case's `wearer` replaces whole fields, so its
    // `accessories` aren't merged with the empty ones.
    const offered = accessoryRows({
      config: { gender: "female", accessories: {}, ...wearer },
      themeId,
      hasAchievement: (id) => held.includes(id),
      isUnlocked: (id) => unlocked.includes(id),
    });
    const described = offered.map(({ key, line, badge = "" }) => {
      // The emoji of the sunglasses' line is left out of the comparison, so their row appears as
      // the bare key. For other rows emoji and badge run together, as in "ant:🏆🎫".
      const signs = (key === "sunglasses" ? "" : (line?.emoji ?? "")) + badge;
      return signs ? `${key}:${signs}` : key;
    });
    expect(described.join(" ")).toBe(rows);
  },
);

test("everything that the builder offers has a name in each language", () => {
  const tables = [
    SKIN_TONES,
    HAIR_COLORS,
    EYE_COLORS,
    hairStylesFor("female"),
    hairStylesFor("male"),
    OFFERED_EYES,
    OFFERED_MOUTHS,
    OUTFITS,
    AVATAR_PRESETS,
  ];
  const names = tables.flatMap((table) => table.map(({ name }) => name));
  // A name that is the same everywhere stands in the table, too.
  const sameEverywhere = ["Undercut", "Normal", "Gentleman"];
  // Reported only if Spanish, French and Italian all give the name back unchanged, so a word that
  // one of them shares with the table doesn't fail the test.
  const untranslated = names.filter((name) =>
    ["es", "fr", "it"].every((lang) => optionName(lang, name) === name),
  );
  expect(untranslated.filter((name) => !sameEverywhere.includes(name))).toEqual([]);
  // Whatever a code brings is called by its name.
  expect(ACCESSORY_IDS.filter((id) => !accessoryName(id))).toEqual([]);
});
