/*
 * Keeps ready-made canvases for ants and emoji, so that a frame mostly copies pictures. An ant's
 * picture is looked up by colony, caste and a number made of its flags, and is drawn from its look
 * on first use. Signs are kept in a map by their text. Both stores belong to one scene, whose
 * pixel ratio sets the size of the sign pictures.
 */
import { type AntLook, antPicture } from "../../ants/antPicture";
import { type Scene, stamp } from "../../ants/scene";
import type { AntWarAnt, Caste, Colony, Place } from "../war";

/** Everything that is drawn more than once is drawn once and then stamped. */
export interface Pictures {
  ant: (ant: AntWarAnt) => HTMLCanvasElement;
  /** An emoji, its middle at the given point; each always in the same size. */
  sign: (text: string, px: number, place: Place) => void;
}

const AMBER = "#f59e0b";
const BODIES = {
  black: { queen: "#ec4899", soldier: "#1a1a1a", worker: "#1a1a1a" },
  red: { queen: "#f43f5e", soldier: "#dc2626", worker: "#dc2626" },
};
const SCALES = { queen: 1.8, soldier: 1.3, worker: 1 };

function lookOf({ colony, type, hasFood, isPlayerControlled, followingPlayer }: AntWarAnt): AntLook {
  const crumb = hasFood ? "#4ade80" : undefined;
  // The player's ant gets neither the caste's scale nor the follower's ring, whatever else it is.
  if (isPlayerControlled) return { body: AMBER, eyes: "#000", glow: "#fbbf24", crumb };
  return {
    body: BODIES[colony][type],
    scale: SCALES[type],
    crumb,
    ring: followingPlayer ? "#facc15" : undefined,
    glow: type === "queen" ? BODIES[colony].queen : undefined,
  };
}

export function createPictures(scene: Scene): Pictures {
  const castes = () => ({ queen: [], soldier: [], worker: [] });
  const ants: Record<Colony, Record<Caste, HTMLCanvasElement[]>> = { black: castes(), red: castes() };
  const signs = new Map<string, HTMLCanvasElement>();
  return {
    ant: (ant) => {
      // One bit per flag, giving 0 to 7: a follower with food is 1 + 2 = 3. Whatever else `lookOf`
      // comes to depend on must go in here too, or ants would share a wrong picture.
      const variant =
        Number(ant.hasFood) + 2 * Number(ant.followingPlayer) + 4 * Number(ant.isPlayerControlled);
      return (ants[ant.colony][ant.type][variant] ??= antPicture(lookOf(ant), scene));
    },
    sign: (text, px, place) => {
      const picture = signs.get(text) ?? signPicture(text, px, scene);
      signs.set(text, picture);
      stamp(scene, picture, place);
    },
  };
}

function signPicture(text: string, px: number, { ratio }: Scene): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  // Leaves room around the glyph: 16 px at a ratio of 2 gives a canvas 48 pixels wide.
  canvas.width = canvas.height = Math.ceil(px * 1.5 * ratio);
  const context = canvas.getContext("2d")!;
  // A canvas font does not resolve CSS variables, so the value is read from the body's style
  // first.
  context.font = `${px * ratio}px ${getComputedStyle(document.body).getPropertyValue("--font-emoji")}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillStyle = "#fff";
  context.fillText(text, canvas.width / 2, canvas.height / 2);
  return canvas;
}
