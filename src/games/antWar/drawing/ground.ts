/*
 * Turns the war's cell data into the pixels of the visible part of the surface. Terrain and
 * territory are mixed into a buffer as large as the world, which is kept between frames; the food
 * trail is then laid over the visible window on each call. The same picture object is handed out
 * and overwritten each time, so it has to be drawn before the next call.
 */
import { type CellPicture, createCellPicture, pixel } from "../../ants/scene";
import { SURFACE_CELLS } from "../grid";
import { ANT_WAR_SURFACE_HEIGHT, ANT_WAR_WORLD_WIDTH } from "../tables";
import type { AntWar, Colony, Terrain } from "../war";
import { ANT_WAR_VIEW_WIDTH as COLUMNS } from "./shapes";

type Rgb = readonly [red: number, green: number, blue: number];

const TERRAIN: Record<Terrain, number> = {
  grass: pixel(61, 107, 61),
  rock: pixel(107, 114, 128),
  water: pixel(59, 130, 246),
  nest_black: pixel(245, 158, 11),
  nest_red: pixel(127, 29, 29),
  house_floor: pixel(212, 165, 116),
  house_wall: pixel(139, 69, 19),
};
const OWNERS: Record<Colony, Rgb> = { black: [50, 50, 50], red: [220, 38, 38] };
const TRAIL: Rgb = [34, 197, 94];

/**
 * Reads red from the lowest byte and green and blue from the next two, so `pixel` must pack them
 * in that order.
 */
function tint(ground: number, color: Rgb, opacity: number): number {
  const mixed = color.map((part, i) => {
    const below = (ground >> (8 * i)) & 255;
    return below + (part - below) * opacity;
  }) as [number, number, number];
  return pixel(...mixed);
}

/**
 * Terrain, territory and food trails from a column on, as one picture. Three of them, one over the other, would
 * take three times as long to show. The territory changes only once a second.
 */
export function createGround(): (war: AntWar, left: number) => CellPicture {
  const picture = createCellPicture(COLUMNS, ANT_WAR_SURFACE_HEIGHT);
  const ground = new Uint32Array(SURFACE_CELLS);
  let painted: { terrain?: Terrain[]; second?: number } = {};

  const paintGround = ({ terrain, territory }: AntWar) => {
    for (let cell = 0; cell < SURFACE_CELLS; cell++) {
      const { owner, strength } = territory[cell]!;
      const bare = TERRAIN[terrain[cell]!];
      // Strength 40 gives an opacity of 0.2; from 60 on it stays at 0.3, so the terrain still
      // shows through.
      ground[cell] = owner && strength > 10 ? tint(bare, OWNERS[owner], Math.min(strength / 200, 0.3)) : bare;
    }
  };

  return (war, left) => {
    const second = Math.floor(war.steps / 30);
    // The terrain is compared by reference: cells changed within the same array appear when the
    // next second begins.
    if (painted.terrain !== war.terrain || painted.second !== second) {
      painted = { terrain: war.terrain, second };
      paintGround(war);
    }
    for (let row = 0, at = 0; row < ANT_WAR_SURFACE_HEIGHT; row++) {
      // `left` may be at most the world's width less COLUMNS, or a row would run on into the next
      // one.
      for (let cell = row * ANT_WAR_WORLD_WIDTH + left, end = cell + COLUMNS; cell < end; cell++, at++) {
        const food = war.foodTrail[cell]!;
        picture.pixels[at] = food > 5 ? tint(ground[cell]!, TRAIL, Math.min(food / 100, 0.5)) : ground[cell]!;
      }
    }
    return picture;
  };
}
