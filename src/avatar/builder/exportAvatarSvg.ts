import { giveFile } from "#/platform/share";

const FILE_NAME = "quillaby-avatar.svg";

/** What the square around the figure shows, in the units of the drawing. */
const SQUARE = { x: -17.5, y: -5, width: 135, height: 135 };
/** Beyond the shapes themselves: the width of their strokes, and where a tail swings to. */
const MARGIN = 8;

/** A page shows what reaches over the square, a file doesn't: there the frame grows, and the figure keeps its size. */
function withRoomForAll(drawn: SVGSVGElement): SVGSVGElement {
  const picture = drawn.cloneNode(true) as SVGSVGElement;
  const box = drawn.querySelector<SVGGElement>("[data-stays]")?.getBBox() ?? SQUARE;
  const left = Math.min(SQUARE.x, box.x - MARGIN);
  const top = Math.min(SQUARE.y, box.y - MARGIN);
  const width = Math.max(SQUARE.x + SQUARE.width, box.x + box.width + MARGIN) - left;
  const height = Math.max(SQUARE.y + SQUARE.height, box.y + box.height + MARGIN) - top;
  const scale = drawn.width.baseVal.value / SQUARE.width;
  picture.setAttribute("viewBox", [left, top, width, height].join(" "));
  picture.setAttribute("width", String(Math.round(width * scale)));
  picture.setAttribute("height", String(Math.round(height * scale)));
  return picture;
}

/** Gives the drawn preview to the user as a picture file, which goes on moving. */
export async function exportAvatarSvg(): Promise<void> {
  const drawn = document.querySelector<SVGSVGElement>(".avatar-preview svg");
  if (!drawn) return;
  const text = new XMLSerializer().serializeToString(withRoomForAll(drawn));
  try {
    await giveFile(FILE_NAME, (write) => write(new TextEncoder().encode(text)));
  } catch (error) {
    // On a phone this is also how somebody changes their mind.
    console.error("Failed to export avatar:", error);
  }
}
