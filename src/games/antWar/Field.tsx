/*
 * Runs the war's clock and shows it on a canvas. Each due frame first steps the session, then
 * draws it, then scrolls the box after the player's ant if the ant is walking. Because the steps
 * hang on this component's frames, it must be mounted for them to happen.
 */
import { useLayoutEffect, useRef } from "react";
import { useStore } from "#/lib/store";
import { isStepDue, useFrames } from "../frame/steps";
import { openField } from "./drawing/field";
import type { AntWarSession } from "./game";
import { within } from "./grid";
import { playerAnt } from "./moves";
import type { Place } from "./war";

const STEP_MS = 1000 / 30;
/** Pixels that stay in sight around a walking ant. */
const AHEAD = 90;

/** Steps and draws the war; one step comes before each picture. */
export function Field({ game }: { game: AntWarSession }) {
  const { view } = useStore(game.screen);
  const canvas = useRef<HTMLCanvasElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const draw = useRef<ReturnType<typeof openField>>(undefined);
  // Minus infinity makes the very first frame due.
  const lastStep = useRef(-Infinity);
  // A change of view opens the canvas anew, before the browser paints.
  useLayoutEffect(() => {
    draw.current = openField(canvas.current!, view);
  }, [view]);

  useFrames((now) => {
    if (!isStepDue(now, lastStep.current, STEP_MS)) return;
    lastStep.current = now;
    game.step();
    const place = draw.current?.(game.war, game.camera, now);
    const ant = playerAnt(game.war);
    // An ant that hardly moves leaves the scroll position alone, so the player can look around by
    // scrolling.
    if (place && ant && Math.abs(ant.dx) + Math.abs(ant.dy) > 0.1) keepInSight(box.current!, place);
  });

  return (
    <div ref={box} className="flex w-full overflow-auto rounded-[inherit]">
      <canvas ref={canvas} aria-hidden="true" className="m-auto shrink-0 rounded-control" />
    </div>
  );
}

/** In a window smaller than the field. */
function keepInSight(box: HTMLElement, { x, y }: Place): void {
  // Scrolls no more than needed: with the ant at 500 in a box 400 wide, scrollLeft is held between
  // 190 and 410.
  box.scrollLeft = within(x + AHEAD - box.clientWidth, x - AHEAD, box.scrollLeft);
  box.scrollTop = within(y + AHEAD - box.clientHeight, y - AHEAD, box.scrollTop);
}
