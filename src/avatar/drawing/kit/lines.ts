/**
 * How to draw an item
 * ===================
 *
 * An item is a component that answers one `<g>` of shapes in the figure's frame: x 0 to 100, y 0 to 120, head
 * x 20 to 80 and y 10 to 65, eyes at (34, 38) and (66, 38), soles on y 105. Put it in a file with its kin and
 * enter it in the table of its folder (`outfits/outfitDrawings.ts`, `worn/wornDrawings.ts`,
 * `scenery/sceneryDrawings.ts`, `shop/shopDrawings.ts`): the renderer finds it there, knows when it shows, and
 * turns the head's things with the head. `npm run look drawings` puts every item on one sheet; look at it at
 * 48 px and at 400 px.
 *
 * So that all look like one hand's:
 * - Outlines: `line(MAIN)` around the whole, `line(PART)` around its parts, `line(FINE)` for detail; `open(…)`
 *   for lines without a fill, `soft(…)` when their ends are round. Corners are round everywhere.
 * - Fills are flat. Light comes from the upper right: glints sit up and to the right.
 * - Take what the kit has: `caps`, `clothes`, `animals`, `signs`. Add to it what two items share.
 * - What moves, moves by the elements of `motion`: they need no script and go on moving in an exported picture.
 * - Gradients and filters come from `definitions`: `<Gradient name="w3-ocean" …/>`, then
 *   `fill={paint("w3-ocean")}` with `const paint = usePaint()`. Never write an `id` or a `url(#…)` by hand, or two
 *   pictures on one page share it.
 * - A group's colours and widths reach its shapes: name them once, on the `<g>`.
 */

export const BLACK = "#000000";

export const MAIN = 2;
export const PART = 1.5;
export const FINE = 1;

/** The outline of a filled shape. */
export const line = (width: number, stroke: string = BLACK) => ({ stroke, strokeWidth: width });

/** A line without a fill, with flat ends. */
export const open = (width: number, stroke: string = BLACK) => ({ ...line(width, stroke), fill: "none" });

/** A line without a fill, with round ends. */
export const soft = (width: number, stroke: string = BLACK) => ({
  ...open(width, stroke),
  strokeLinecap: "round" as const,
});

export type Point = readonly [x: number, y: number];
