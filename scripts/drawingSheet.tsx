/** Every drawing of the avatar on one sheet, for `npm run look`. Runs in the browser that takes the picture. */
import type { CSSProperties, ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { type AchievementsValue, AchievementContext } from "#/achievements/store/context";
import {
  ACCESSORY_IDS,
  BACKGROUND_ITEMS,
  BUILT_IN_HATS,
  FRONT_ITEMS,
  SHOP_GLASSES,
  SHOP_HATS,
} from "#/avatar/accessories";
import {
  type AvatarConfig,
  DEFAULT_AVATAR_CONFIG,
  EYE_COLORS,
  EYE_SHAPES,
  FEMALE_HAIR_STYLES,
  HAIR_COLORS,
  MALE_HAIR_STYLES,
  MOUTH_SHAPES,
  type Option,
  SKIN_TONES,
} from "#/avatar/catalogue";
import { AvatarRenderer } from "#/avatar/drawing/AvatarRenderer";
import { ITEM_DRAWINGS } from "#/avatar/drawing/itemTable";
import { OUTFIT_DRAWINGS } from "#/avatar/drawing/outfits/outfitDrawings";
import { OUTFITS } from "#/avatar/outfits";

interface Cell {
  name: string;
  look?: Partial<AvatarConfig>;
  isMissing?: boolean;
  /** With somebody walking past. */
  animate?: boolean;
  hasSnakeGod?: boolean;
  hasPet?: boolean;
}

const wearing = (...ids: string[]) => ({
  accessories: { ...DEFAULT_AVATAR_CONFIG.accessories, ...Object.fromEntries(ids.map((id) => [id, true])) },
});

const cellsOf = (rows: readonly Option[], key: "hairStyle" | "eyes" | "mouth"): Cell[] =>
  rows.map(({ name, value }) => ({ name, look: { [key]: value, hairColor: "#c65d3b" } }));

/** Numbers that look random, and are the same each time. */
function dice(seed: number): <T>(from: readonly T[]) => T {
  let state = seed;
  return (from) => {
    state = (state * 48_271) % 2_147_483_647;
    return from[state % from.length]!;
  };
}

/** Everything at once, as people would wear it: at most one hat, one pair of glasses, one pet, one background. */
function atRandom(seed: number): Cell {
  const pick = dice(seed * 7919 + 13);
  const value = (rows: readonly Option[]) => pick(rows).value;
  const glasses = ["glasses", "sunglasses", "sudokuLegendSunglasses", ...SHOP_GLASSES];
  const maybe = (ids: readonly string[]) => pick([pick(ids), ""]);
  const worn = [[...BUILT_IN_HATS, ...SHOP_HATS], glasses, FRONT_ITEMS, BACKGROUND_ITEMS].map(maybe);
  return {
    name: `${seed}`,
    animate: true,
    look: {
      skinTone: value(SKIN_TONES),
      hairStyle: value([...FEMALE_HAIR_STYLES, ...MALE_HAIR_STYLES]),
      hairColor: value(HAIR_COLORS),
      eyes: value(EYE_SHAPES),
      eyeColor: value(EYE_COLORS),
      mouth: value(MOUTH_SHAPES),
      outfit: value(OUTFITS),
      accessories: Object.fromEntries(worn.filter(Boolean).map((id) => [id, true])),
    },
  };
}

const GROUPS: Record<string, Cell[]> = {
  Hair: cellsOf([...FEMALE_HAIR_STYLES, ...MALE_HAIR_STYLES], "hairStyle"),
  Eyes: cellsOf(EYE_SHAPES, "eyes"),
  Mouths: cellsOf(MOUTH_SHAPES, "mouth"),
  Outfits: OUTFITS.map(({ value }) => ({
    name: value,
    look: { outfit: value },
    isMissing: !OUTFIT_DRAWINGS[value],
  })),
  Items: ACCESSORY_IDS.map((id) => ({
    name: id,
    look: wearing(id),
    isMissing: !ITEM_DRAWINGS[id],
    animate: id === "walkingDog",
  })),
  Companions: [
    { name: "walkingCat", animate: true },
    { name: "snakeGod", animate: true, hasSnakeGod: true, isMissing: !ITEM_DRAWINGS.snakeGod },
    { name: "gotchi", hasPet: true },
  ],
  "At random": Array.from({ length: 40 }, (_, i) => atRandom(i + 1)),
};

const achievements = (hasPet: boolean) => ({ hasAchievement: () => hasPet }) as unknown as AchievementsValue;

const labelStyle: CSSProperties = { position: "absolute", insetInline: 0, bottom: 0, textAlign: "center" };

function Drawing({ cell, size }: { cell: Cell; size: number }) {
  const { name, look, isMissing, hasPet = false, ...more } = cell;
  const room = { width: size * (name === "palmTree" ? 2.5 : 1.6), height: size * 1.35 };
  return (
    <div style={{ ...room, position: "relative", border: isMissing ? "1px dashed #999" : "none" }}>
      {!isMissing && (
        <div style={{ position: "absolute", left: size * 0.3, top: size * 0.16 }}>
          <AchievementContext value={achievements(hasPet)}>
            <AvatarRenderer config={{ ...DEFAULT_AVATAR_CONFIG, ...look }} size={size} {...more} />
          </AchievementContext>
        </div>
      )}
      <small style={labelStyle}>{name}</small>
    </div>
  );
}

const Row = ({ children }: { children: ReactNode }) => (
  <div style={{ display: "flex", flexWrap: "wrap", gap: 8 }}>{children}</div>
);

/** The whole sheet, or the drawings with the given names, large and small. */
export function showDrawings(names: readonly string[]): void {
  const all = Object.values(GROUPS).flat();
  const wanted = all.filter(({ name }) => names.includes(name));
  const root = document.body.appendChild(document.createElement("main"));
  createRoot(root).render(
    wanted.length > 0
      ? [400, 48].map((size) => (
          <Row key={size}>
            {wanted.map((cell) => (
              <Drawing key={cell.name} cell={cell} size={size} />
            ))}
          </Row>
        ))
      : Object.entries(GROUPS).map(([title, cells]) => (
          <section key={title}>
            <h2>{title}</h2>
            <Row>
              {cells.map((cell) => (
                <Drawing key={cell.name} cell={cell} size={130} />
              ))}
            </Row>
          </section>
        )),
  );
}

const GLOWING = ["sudoku-legend-sweater", "dino-sweater-rainbow", "beta-legend-hoodie", "yinyang-sweater"];

/** Thirty people one below the other, all in motion, ten of them with glow and rainbow: the hardest page to scroll. */
export function showCrowd(): void {
  const people = Array.from({ length: 30 }, (_, i) => {
    const { name, look, ...more } = atRandom(i + 1);
    const glow = { outfit: GLOWING[i % GLOWING.length]!, ...wearing("sudokuLegendBeanie", "sparkleStars") };
    return { name, ...more, look: i % 3 === 0 ? { ...look, ...glow } : look };
  });
  const root = document.body.appendChild(document.createElement("main"));
  createRoot(root).render(people.map((cell) => <Drawing key={cell.name} cell={cell} size={96} />));
}
