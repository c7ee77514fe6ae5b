/*
 * Draws a small picture of the surface over a corner of the field, with the ground shares below
 * it. It only looks at the war and the camera; stepping is left to the field. The picture follows
 * the frames, the percentages follow the figures store.
 */
import { useLayoutEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { isStepDue, useFrames } from "../frame/steps";
import { openMap } from "./drawing/map";
import type { AntWarSession } from "./game";
import { ANT_WAR_TEXTS } from "./texts";

/** The whole surface, small. */
export function MapPanel({ game }: { game: AntWarSession }) {
  const texts = pick(useLanguage().lang, ANT_WAR_TEXTS);
  const { blackShare, redShare } = useStore(game.figures);
  const canvas = useRef<HTMLCanvasElement>(null);
  const draw = useRef<ReturnType<typeof openMap>>(undefined);
  const lastTime = useRef(-Infinity);
  useLayoutEffect(() => {
    draw.current = openMap(canvas.current!);
  }, []);
  useFrames((now) => {
    // At most about ten pictures a second, which is enough for an overview and spares the field's
    // frames.
    if (!isStepDue(now, lastTime.current, 100)) return;
    lastTime.current = now;
    draw.current?.(game.war, game.camera);
  });
  // Takes no pointer events, so clicks on the map reach the field below.
  return (
    <section className="pointer-events-none absolute top-2 right-2 z-10 rounded-control border border-line bg-black/75 p-2 text-small text-white">
      <h3 className="text-small!">🗺️ {texts.mapTitle}</h3>
      <canvas ref={canvas} aria-hidden="true" className="my-1 rounded-[4px]" />
      <p className="flex justify-between tabular-nums">
        <span>⬛ {blackShare}%</span>
        <span>🟥 {redShare}%</span>
      </p>
    </section>
  );
}
