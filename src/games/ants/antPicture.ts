import type { Scene } from "./scene";

export interface AntLook {
  body: string;
  /** White, if nothing else is said. */
  eyes?: string;
  /** At 1 an ant is about 18 px long. */
  scale?: number;
  /** What it carries lies behind it. */
  crumb?: string | undefined;
  /** Surrounds the ant at 10 px, scaled with it. */
  ring?: string | undefined;
  glow?: string | undefined;
}

/** Half a side: room for a crumb behind the ant, or for a glow around it. */
const REACH = 14.5;
const GLOWING_REACH = 18;

/** An ant that looks to the right, ready for `stamp`. */
export function antPicture(look: AntLook, { ratio }: Pick<Scene, "ratio">): HTMLCanvasElement {
  const { body, eyes = "#fff", scale = 1, crumb, ring, glow } = look;
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = Math.ceil((glow ? GLOWING_REACH : REACH) * 2 * scale * ratio);
  const context = canvas.getContext("2d")!;
  context.translate(canvas.width / 2, canvas.height / 2);
  context.scale(scale * ratio, scale * ratio);
  context.lineCap = "round";

  const spot = (color: string, x: number, y: number, wide: number, high = wide) => {
    context.fillStyle = color;
    context.beginPath();
    context.ellipse(x, y, wide, high, 0, 0, 2 * Math.PI);
    context.fill();
  };
  if (glow) {
    context.shadowColor = glow;
    context.shadowBlur = 8 * scale * ratio;
  }
  context.strokeStyle = body;
  context.lineWidth = 1;
  context.beginPath();
  for (const side of [-1, 1]) {
    // Feelers, then the legs from front to back.
    for (const [x1, y1, x2, y2, x3, y3] of LIMBS) {
      context.moveTo(x1, y1 * side);
      context.lineTo(x2, y2 * side);
      context.lineTo(x3, y3 * side);
    }
  }
  context.stroke();
  spot(body, -6, 0, 4.2, 3);
  spot(body, 0, 0, 2.5, 1.5);
  spot(body, 4.5, 0, 2.6, 2.3);
  context.shadowBlur = 0;
  for (const side of [-1, 1]) spot(eyes, 5.6, 1.2 * side, 0.8);
  if (crumb) spot(crumb, -11.5, 0, 2.6);
  if (ring) {
    context.strokeStyle = ring;
    context.lineWidth = 1.2;
    context.beginPath();
    context.arc(0, 0, 10, 0, 2 * Math.PI);
    context.stroke();
  }
  return canvas;
}

const LIMBS = [
  [6, 1, 8, 3.6, 10.6, 4.2],
  [1.4, 1, 3, 4, 4.8, 5.6],
  [0, 1.4, 0, 4.4, -0.8, 6.4],
  [-1.4, 1, -3, 4, -5.4, 5.4],
] as const;
