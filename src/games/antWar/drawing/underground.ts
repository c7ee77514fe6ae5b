/*
 * Paints the soil as one picture, then the underground ants of both colonies over it. The soil is
 * read anew on each call, so fresh digging shows in the next frame.
 */
import { createCellPicture, pixel, type Scene, stamp } from "../../ants/scene";
import { ANT_WAR_UNDERGROUND_DEPTH, ANT_WAR_WORLD_WIDTH } from "../tables";
import type { AntWar, Soil } from "../war";
import type { Pictures } from "./pictures";
import { ANT_WAR_CELL_SIZE as CELL, ANT_WAR_VIEW_WIDTH as COLUMNS, type Area } from "./shapes";

const SOIL: Record<Soil, number> = {
  solid: pixel(45, 31, 20),
  tunnel: pixel(74, 55, 40),
  chamber: pixel(92, 74, 58),
  queen_chamber: pixel(124, 58, 237),
};

/** It never scrolls: it shows the ground below the black nest. */
export function createUnderground(scene: Scene, pictures: Pictures, area: Area) {
  const soil = createCellPicture(COLUMNS, ANT_WAR_UNDERGROUND_DEPTH);
  return (war: AntWar, now: number): void => {
    for (let at = 0; at < soil.pixels.length; at++) {
      const row = Math.floor(at / COLUMNS);
      // The grid is as wide as the world but the picture only 100 cells: pixel 250 is row 2,
      // column 50, and so cell 2 * ANT_WAR_WORLD_WIDTH + 50.
      soil.pixels[at] = SOIL[war.underground[row * ANT_WAR_WORLD_WIDTH + (at % COLUMNS)]!];
    }
    soil.draw(scene, { x: 0, y: area.top, cellPx: CELL });
    for (const ant of [...war.ants.black, ...war.ants.red]) {
      if (!ant.underground || ant.x > COLUMNS + 5) continue;
      const picture = pictures.ant(ant);
      const place = { x: ant.x * CELL, y: area.top + ant.y * CELL };
      if (ant.type !== "queen") {
        stamp(scene, picture, { ...place, dx: ant.dx, dy: ant.dy });
        continue;
      }
      // The queen is not turned to her heading but swells and shrinks by a tenth: a picture 48
      // pixels wide at a ratio of 2 swings between 21.6 and 26.4 px.
      const px = (picture.width / scene.ratio) * (1 + 0.1 * Math.sin(now / 300));
      scene.context.drawImage(picture, place.x - px / 2, place.y - px / 2, px, px);
    }
  };
}
