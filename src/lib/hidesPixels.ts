const INK = [200, 100, 50];
/** Some browsers change single pixels by a little, which nobody sees. */
const UNSEEN = 10;

/**
 * Whether the browser hands out noise, or white, in place of what was drawn, so that no site knows the device
 * again by it. Leaves ink on the canvas: ask before drawing.
 */
export function hidesPixels(context: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D): boolean {
  context.fillStyle = `rgb(${INK.join()})`;
  context.fillRect(0, 0, 4, 1);
  const { data } = context.getImageData(0, 0, 4, 1);
  return data.some((part, i) => Math.abs(part - (INK[i % 4] ?? 255)) > UNSEEN);
}
