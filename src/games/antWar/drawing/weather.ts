/*
 * Lays see-through colour and falling particles over an area already painted, so it has to run
 * after everything it should cover. Rain and snow keep no state: their places are drawn afresh by
 * chance in each frame, which makes them flicker.
 */
import type { Scene } from "../../ants/scene";
import type { Season } from "../tables";
import type { AntWar } from "../war";
import { type Area, cover } from "./shapes";

const SEASON_TINTS: Record<Season, string> = {
  spring: "rgba(144, 238, 144, 0.05)",
  summer: "rgba(255, 255, 0, 0.03)",
  fall: "rgba(255, 165, 0, 0.05)",
  winter: "rgba(200, 200, 255, 0.1)",
};

/** Night, season, rain and snow over the surface. */
export function drawWeather(scene: Scene, war: AntWar, area: Area): void {
  const { timeOfDay, season, isRaining } = war;
  // Times 10 and 90 both give 0.15; from 25 to 75 the result is zero or less and nothing is
  // darkened.
  const darkness = Math.max(25 - timeOfDay, timeOfDay - 75) / 100;
  if (darkness > 0) cover(scene, area, `rgba(10, 15, 50, ${darkness})`);
  cover(scene, area, SEASON_TINTS[season]);
  if (isRaining) drawRain(scene, area);
  if (season === "winter" && Math.random() > 0.5) drawSnow(scene, area);
}

export function drawRain({ context }: Scene, { top, width, height }: Area): void {
  context.strokeStyle = "rgba(173, 216, 230, 0.6)";
  context.lineWidth = 1;
  context.beginPath();
  for (let i = 0; i < 50; i++) {
    const x = Math.random() * width;
    const y = top + Math.random() * height;
    context.moveTo(x, y);
    context.lineTo(x - 2, y + 10);
  }
  context.stroke();
}

function drawSnow({ context }: Scene, { top, width, height }: Area): void {
  context.fillStyle = "#fff";
  context.beginPath();
  for (let i = 0; i < 20; i++) {
    const x = Math.random() * width;
    const y = top + Math.random() * height;
    // Starts a new subpath for each flake. Without it the arcs would be joined by lines, and the
    // fill would cover the shapes between them.
    context.moveTo(x, y);
    context.arc(x, y, 1.5, 0, 2 * Math.PI);
  }
  context.fill();
}
