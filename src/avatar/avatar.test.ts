import { afterEach, expect, test, vi } from "vitest";
import type { AccessoryId } from "./accessories";
import { DEFAULT_AVATAR_CONFIG, readAvatarConfig, withMoodFace } from "./catalogue";
import { whatShows } from "./drawing/whatShows";
import { isOutfitAvailable, OUTFITS } from "./outfits";

afterEach(() => vi.restoreAllMocks());

test("a stored look is read with what older ones lack, and keeps what this version doesn't know", () => {
  const stored = { gender: "", outfit: "space-suit", hat: 3, accessories: { jetpack: true } };
  expect(
    readAvatarConfig(JSON.stringify({ ...stored, skinTone: 7, hairStyle: ["bald"], mouth: null })),
  ).toEqual({
    ...DEFAULT_AVATAR_CONFIG,
    outfit: "space-suit",
    hat: 3,
    accessories: { jetpack: true, beard: false },
  });
});

test("what is no look is logged, and nothing stored is no fault", () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  expect([null, ""].map(readAvatarConfig)).toEqual([null, null]);
  expect(log).not.toHaveBeenCalled();
  for (const text of ["{", "null", "7", '{"gender":"male"}', '{"accessories":null}']) {
    expect(readAvatarConfig(text)).toBeNull();
    expect(log).toHaveBeenLastCalledWith("Failed to load avatar:", expect.any(Error));
  }
});

test("the newest entry's mood lends its face only when asked to, and only if it has one", () => {
  const config = { ...DEFAULT_AVATAR_CONFIG, autoMood: true };
  expect(withMoodFace(config, "excited")).toMatchObject({ eyes: "sparkle", mouth: "happy" });
  for (const mood of [null, "", "hungry", "constructor"]) expect(withMoodFace(config, mood)).toBe(config);
  expect(withMoodFace(DEFAULT_AVATAR_CONFIG, "excited")).toBe(DEFAULT_AVATAR_CONFIG);
});

test("outfits are offered to those who may wear them", () => {
  const offered = (gender: "female" | "male", achievements: string[], items: string[] = []) =>
    OUTFITS.filter((outfit) =>
      isOutfitAvailable(
        outfit,
        { gender },
        (id) => achievements.includes(id),
        items.map((item_id) => ({ item_type: "outfit", item_id })),
      ),
    ).map(({ value }) => value);
  expect(offered("female", [])).toEqual(["casual", "dress", "hoodie"]);
  expect(offered("male", ["beta_legend", "binary_master"])).toEqual([
    "casual",
    "hoodie",
    "beta-legend-hoodie",
    "yinyang-sweater",
  ]);
  expect(offered("male", [], ["dress", "raccoon-hoodie", "lava-hoodie", "dino-sweater"])).toEqual([
    "casual",
    "hoodie",
    "dino-sweater",
    "raccoon-hoodie",
    "lava-hoodie",
  ]);
});

test.each<[on: AccessoryId[], seen: AccessoryId[], hidden?: "hair" | "eyes" | "hair and eyes"]>([
  [["santaHat", "sudokuLegendBeanie"], ["santaHat", "sudokuLegendBeanie"], "hair"],
  [["santaHat", "raccoonEars", "catHat"], ["catHat"], "hair"],
  [["phoenixHood", "catHat", "snapbackCap"], ["snapbackCap"], "hair"],
  [["goldenCrown"], ["goldenCrown"]],
  [["goldenCrown", "wizardHat"], ["wizardHat"], "hair"],
  [
    ["heartGlasses", "catEyes"],
    ["catEyes", "heartGlasses"],
  ],
  [["heartGlasses", "pixelShades", "catEyes"], ["pixelShades"], "eyes"],
  [["pixelShades", "glasses"], ["glasses"]],
  [["sunglasses", "cyberVisor"], ["sunglasses"], "eyes"],
  [["glasses", "sunglasses", "sudokuLegendSunglasses"], ["glasses", "sudokuLegendSunglasses"], "eyes"],
  [
    ["goldChain", "silverChain", "redScarf"],
    ["goldChain", "redScarf"],
  ],
])("of %j shows %j, without %s", (on, seen, hidden = "" as never) => {
  const shown = whatShows(Object.fromEntries(on.map((id) => [id, true])));
  expect([...shown.items].toSorted()).toEqual(seen.toSorted());
  expect(shown.showsFrontHair).toBe(!hidden.includes("hair"));
  expect(shown.showsEyes).toBe(!hidden.includes("eyes"));
});
