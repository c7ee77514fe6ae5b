/*
 * What the ant sandbox and the ant war draw with. A field of coloured cells is a picture of one pixel a cell,
 * scaled up without smoothing; ants are small ready pictures that are only turned and stamped:
 *
 *   const scene = openScene(canvas, 640, 480);           // once; from then on everything counts in CSS pixels
 *   const ground = createCellPicture(80, 60);            // once
 *   const worker = antPicture({ body: "#e2e8f0" }, scene); // once for each look (`antPicture.ts`)
 *
 *   ground.pixels[y * 80 + x] = GRASS;                   // const GRASS = pixel(34, 197, 94)
 *   ground.draw(scene, { x: 0, y: 0, cellPx: 8 });
 *   stamp(scene, worker, ant);                           // its middle at x and y, its head towards dx and dy
 *   scene.context.fillRect(…);                           // everything else as usual
 *
 * Frames come from `frame/steps.ts`: `useFrames`, and `isStepDue`, which lets a step come 3 ms early.
 */

export interface Scene {
  context: CanvasRenderingContext2D;
  /** Pixels of the display for each CSS pixel. */
  ratio: number;
}

/** More than this costs time and is hardly seen. */
const FINEST = 2;

/** Gives a canvas its size, sharp on fine displays, too. */
export function openScene(canvas: HTMLCanvasElement, width: number, height: number): Scene {
  const ratio = Math.min(FINEST, Math.max(1, window.devicePixelRatio));
  canvas.width = width * ratio;
  canvas.height = height * ratio;
  canvas.style.width = `${width}px`;
  canvas.style.height = `${height}px`;
  const context = canvas.getContext("2d", { alpha: false })!;
  context.setTransform(ratio, 0, 0, ratio, 0, 0);
  return { context, ratio };
}

/** A colour as `CellPicture.pixels` holds it; each part goes from 0 to 255. */
export const pixel = (red: number, green: number, blue: number, opacity = 255): number =>
  ((opacity << 24) | (blue << 16) | (green << 8) | red) >>> 0;

export interface CellPicture {
  /** Row by row; what was set stays until it is set again. */
  pixels: Uint32Array;
  draw: (scene: Scene, place: { x: number; y: number; cellPx: number }) => void;
}

export function createCellPicture(columns: number, rows: number): CellPicture {
  const canvas = document.createElement("canvas");
  canvas.width = columns;
  canvas.height = rows;
  const own = canvas.getContext("2d")!;
  const image = own.createImageData(columns, rows);
  return {
    pixels: new Uint32Array(image.data.buffer),
    draw: ({ context }, { x, y, cellPx }) => {
      own.putImageData(image, 0, 0);
      context.imageSmoothingEnabled = false;
      context.drawImage(canvas, x, y, columns * cellPx, rows * cellPx);
      context.imageSmoothingEnabled = true;
    },
  };
}

/** Nobody sees finer turns in a picture of 20 px. */
const DIRECTIONS = 64;
const turnedPictures = new WeakMap<HTMLCanvasElement, HTMLCanvasElement[]>();

/** Puts a picture's middle at `x` and `y`, turned from looking right to looking along `dx` and `dy`. */
export function stamp(
  { context, ratio }: Scene,
  picture: HTMLCanvasElement,
  { x, y, dx = 1, dy = 0 }: { x: number; y: number; dx?: number; dy?: number },
): void {
  const turns = Math.round((Math.atan2(dy, dx) / (2 * Math.PI)) * DIRECTIONS + DIRECTIONS) % DIRECTIONS;
  const { width, height } = picture;
  context.drawImage(
    turns === 0 ? picture : turnedPicture(picture, turns),
    // On whole pixels of the display it is only copied.
    Math.round(x * ratio - width / 2) / ratio,
    Math.round(y * ratio - height / 2) / ratio,
    width / ratio,
    height / ratio,
  );
}

/** Turning is what costs time, so each direction is drawn once. */
function turnedPicture(picture: HTMLCanvasElement, turns: number): HTMLCanvasElement {
  const ready = turnedPictures.get(picture) ?? [];
  turnedPictures.set(picture, ready);
  return (ready[turns] ??= turn(picture, (turns / DIRECTIONS) * 2 * Math.PI));
}

function turn(picture: HTMLCanvasElement, angle: number): HTMLCanvasElement {
  const turned = document.createElement("canvas");
  turned.width = picture.width;
  turned.height = picture.height;
  const context = turned.getContext("2d")!;
  context.translate(picture.width / 2, picture.height / 2);
  context.rotate(angle);
  context.drawImage(picture, -picture.width / 2, -picture.height / 2);
  return turned;
}
