/*
 * Maps key names to actions on a session. Whatever changes the war is wrapped in `order`, so the
 * figures follow at once; the view, map and upgrade panel are set directly on the screen store.
 */
import { directionKeys, type GameKeys } from "../frame/gameKeys";
import type { View } from "./drawing/field";
import type { AntWarSession } from "./game";
import { attack, callFollowers, digCorridor, makeChamber, passControl, steer, switchLayer } from "./orders";
import type { AntWar } from "./war";
import { beginNewWorld } from "./world";

/** What the keys do, but for those that save, load and close. */
export function antWarKeys({ order, screen }: AntWarSession) {
  const go = (x: number, y: number) => () => order((war) => steer(war, { x, y }));
  // The war is passed in when the key is used. A new world is therefore begun in the same war
  // object, which the session goes on holding.
  const give = (command: (war: AntWar) => void) => () => order(command);
  const look = (view: View) => () => screen.set({ view });
  const pause = give((war) => void (war.isPaused = !war.isPaused));
  return {
    moves: {
      ...directionKeys({ up: go(0, -1), down: go(0, 1), left: go(-1, 0), right: go(1, 0) }),
      x: give(attack),
    },
    presses: {
      p: pause,
      " ": pause,
      r: give(beginNewWorld),
      m: () => screen.set({ isMapShown: !screen.get().isMapShown }),
      q: () => screen.set({ areUpgradesShown: !screen.get().areUpgradesShown }),
      1: look("surface"),
      2: look("underground"),
      3: look("split"),
      f: give(callFollowers),
      // `order` hands back the layer the ant is now on, and the view goes there, also from the
      // split view.
      u: () => screen.set({ view: order(switchLayer) }),
      g: give(digCorridor),
      c: give(makeChamber),
      e: give(passControl),
    },
  } satisfies GameKeys;
}
