/*
 * Paints the predators and hazards of the war onto a canvas at a place the caller has worked out.
 * Shapes are laid down first and the emoji sign on top, and a predator then gets a health bar
 * above it. Nothing here changes the war; the cloud's pulse comes from the time passed in.
 */
import type { Scene } from "../../ants/scene";
import type { PredatorKind } from "../tables";
import type { AntWarHazard, AntWarPredator, Place } from "../war";
import type { Pictures } from "./pictures";
import { spot } from "./shapes";

/**
 * The Record type demands a look for each PredatorKind, so a new kind does not compile until it
 * has one here.
 */
const PREDATOR_LOOKS: Record<PredatorKind, { color: string; size: number; sign: string }> = {
  spider: { color: "#1e1e1e", size: 10, sign: "🕷️" },
  antlion: { color: "#a3a300", size: 8, sign: "🪲" },
  caterpillar: { color: "#4ade80", size: 12, sign: "🐛" },
  wasp: { color: "#fbbf24", size: 8, sign: "🐝" },
  bird: { color: "#8b4513", size: 18, sign: "🐦" },
  beetle: { color: "#2563eb", size: 12, sign: "🪲" },
};

/** `place` is its middle on the canvas. */
export function drawPredator(scene: Scene, pictures: Pictures, predator: AntWarPredator, place: Place): void {
  const { color, size, sign } = PREDATOR_LOOKS[predator.type];
  const { context } = scene;
  const { x, y } = place;
  if (predator.type === "wasp") {
    // The wings are painted before the body, so that the body lies over them.
    for (const side of [-1, 1]) spot(scene, { x: x - 1, y: y + 5 * side }, "rgba(255, 255, 255, 0.6)", 5, 3);
    spot(scene, place, color, size, size * 0.6);
  } else if (predator.type === "bird") {
    // A diamond through four corners; fill closes the last side by itself.
    context.fillStyle = color;
    context.beginPath();
    context.moveTo(x, y - size);
    context.lineTo(x + size, y);
    context.lineTo(x, y + size);
    context.lineTo(x - size, y);
    context.fill();
  } else spot(scene, place, color, size);
  pictures.sign(sign, 12, place);

  // Damage can push health below zero, which would give the bar a negative width.
  const health = Math.max(0, predator.health / predator.maxHealth);
  context.fillStyle = "rgba(0, 0, 0, 0.5)";
  context.fillRect(x - 8, y - 15, 16, 3);
  // The limits are exclusive: exactly half is already amber and exactly a quarter red. A health of
  // 0.4 gives an amber bar 6.4 of 16 pixels wide.
  context.fillStyle = health > 0.5 ? "#22c55e" : health > 0.25 ? "#f59e0b" : "#ef4444";
  context.fillRect(x - 8, y - 15, 16 * Math.min(1, health), 3);
}

export function drawHazard(
  scene: Scene,
  pictures: Pictures,
  { type }: AntWarHazard,
  place: Place,
  now: number,
): void {
  const { context } = scene;
  const { x, y } = place;
  if (type === "footstep") spot(scene, place, "rgba(101, 67, 33, 0.8)", 12, 20);
  else if (type === "pesticide") {
    // Swells between 20 and 30 pixels, once in about 628 milliseconds if now counts milliseconds.
    const radius = 25 + 5 * Math.sin(now / 100);
    const cloud = context.createRadialGradient(x, y, 0, x, y, radius);
    cloud.addColorStop(0, "rgba(239, 68, 68, 0.7)");
    // The same red at zero opacity, so the cloud fades out at its rim and the corners of the
    // square filled below stay clear.
    cloud.addColorStop(1, "rgba(239, 68, 68, 0)");
    context.fillStyle = cloud;
    context.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
    pictures.sign("☠", 16, place);
  } else {
    // Any type that is not a footstep or pesticide is drawn as the mower: body first, then wheels
    // at its lower edge and a stripe.
    context.fillStyle = "#6b7280";
    context.fillRect(x - 15, y - 8, 30, 16);
    for (const side of [-1, 1]) spot(scene, { x: x + 10 * side, y: y + 8 }, "#111827", 4);
    context.fillStyle = "#ef4444";
    context.fillRect(x - 13, y - 1, 26, 2);
  }
}
