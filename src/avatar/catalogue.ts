import type { Accessories } from "./accessories";

/** An avatar's whole look; stored and passed on as its JSON text. */
export interface AvatarConfig {
  gender: "female" | "male";
  skinTone: string;
  hairStyle: string;
  hairColor: string;
  eyes: string;
  eyeColor: string;
  mouth: string;
  outfit: string;
  accessories: Accessories;
  /** Eyes and mouth follow the mood of the newest entry. */
  autoMood?: boolean;
}

export interface Option<Value extends string = string> {
  name: string;
  value: Value;
}

const options = <const Value extends string>(rows: readonly (readonly [string, Value])[]): Option<Value>[] =>
  rows.map(([name, value]) => ({ name, value }));

export const SKIN_TONES = options([
  ["Light", "#ffd7ba"],
  ["Fair", "#f0c7a5"],
  ["Medium", "#daa88e"],
  ["Tan", "#c68b65"],
  ["Deep", "#8d5524"],
]);

export const HAIR_COLORS = options([
  ["Blonde", "#f4d291"],
  ["Brown", "#8b5a3c"],
  ["Black", "#2d3748"],
  ["Red", "#c65d3b"],
  ["Pink", "#ff69b4"],
  ["Blue", "#4a90e2"],
  ["Purple", "#9b59b6"],
  ["Green", "#7cb342"],
  ["Gray", "#c0c0c0"],
]);

export const EYE_COLORS = options([
  ["Brown", "#8b5a3c"],
  ["Blue", "#4a90e2"],
  ["Green", "#27ae60"],
  ["Amber", "#f39c12"],
  ["Gray", "#7f8c8d"],
  ["Hazel", "#9b7653"],
]);

/** The first style of each list is the one that a change of gender selects. */
export const FEMALE_HAIR_STYLES = options([
  ["Long Wavy", "long-wavy"],
  ["Long Straight", "long-straight"],
  ["Side Braid", "side-braid"],
  ["Double Braid", "double-braid"],
  ["Top Bun", "top-bun"],
  ["Double Bun", "double-bun"],
  ["High Ponytail", "ponytail-high"],
  ["Side Ponytail", "ponytail-side"],
  ["Wavy Bob", "bob-wavy"],
  ["Straight Bob", "bob-straight"],
  ["Short Bob", "short-bob"],
  ["Pixie with Bangs", "pixie-bangs"],
  ["Messy Bun", "messy-bun"],
  ["Half Up", "half-up"],
  ["Wild Curly", "curly-wild"],
]);

export const MALE_HAIR_STYLES = options([
  ["Short Spiky", "short-spiky"],
  ["Buzz Cut", "buzz-cut"],
  ["Side Part", "side-part"],
  ["Messy Short", "messy-short"],
  ["Slicked Back", "slicked-back"],
  ["Curly Short", "curly-short"],
  ["Undercut", "undercut"],
  ["Mohawk", "mohawk"],
  ["Bald", "bald"],
]);

/** The first four of each are offered in the builder, the others belong to moods. */
export const EYE_SHAPES = options([
  ["Normal", "normal"],
  ["Happy", "happy"],
  ["Sparkle", "sparkle"],
  ["Cute", "cute"],
  ["Sad", "sad"],
  ["Angry", "angry"],
  ["Calm", "calm"],
  ["Tired", "tired"],
  ["Anxious", "anxious"],
]);

export const MOUTH_SHAPES = options([
  ["Smile", "smile"],
  ["Happy", "happy"],
  ["Cute", "cute"],
  ["Playful", "playful"],
  ["Sad", "sad"],
  ["Angry", "angry"],
  ["Calm", "calm"],
  ["Tired", "tired"],
  ["Anxious", "anxious"],
]);

export type HairStyle = (typeof FEMALE_HAIR_STYLES | typeof MALE_HAIR_STYLES)[number]["value"];
export type EyeShape = (typeof EYE_SHAPES)[number]["value"];
export type MouthShape = (typeof MOUTH_SHAPES)[number]["value"];

export const MOOD_FACE_MAP: Record<string, { eyes: EyeShape; mouth: MouthShape }> = {
  happy: { eyes: "happy", mouth: "happy" },
  excited: { eyes: "sparkle", mouth: "happy" },
  grateful: { eyes: "sparkle", mouth: "smile" },
  calm: { eyes: "calm", mouth: "calm" },
  neutral: { eyes: "normal", mouth: "smile" },
  tired: { eyes: "tired", mouth: "tired" },
  sad: { eyes: "sad", mouth: "sad" },
  angry: { eyes: "angry", mouth: "angry" },
  anxious: { eyes: "anxious", mouth: "anxious" },
};

/** The look to draw: with `autoMood` the newest entry's mood lends its face. The stored record keeps its own. */
export function withMoodFace(config: AvatarConfig, mood: string | null | undefined): AvatarConfig {
  const hasFace = config.autoMood === true && !!mood && Object.hasOwn(MOOD_FACE_MAP, mood);
  return hasFace ? { ...config, ...MOOD_FACE_MAP[mood] } : config;
}

export const DEFAULT_AVATAR_CONFIG: AvatarConfig = {
  gender: "female",
  skinTone: "#ffd7ba",
  hairStyle: "long-wavy",
  hairColor: "#f4d291",
  eyes: "normal",
  eyeColor: "#4a90e2",
  mouth: "smile",
  outfit: "casual",
  accessories: { earrings: true, bow: false, glasses: false, santaHat: false },
};

/** Drawings take unknown texts, but nothing else: what is missing or of another kind is as usual. */
function textsOf(stored: Partial<Record<string, unknown>>) {
  const { accessories: _, ...usual } = DEFAULT_AVATAR_CONFIG;
  const texts = Object.entries(usual).map(([name, text]) => [
    name,
    typeof stored[name] === "string" ? stored[name] : text,
  ]);
  return Object.fromEntries(texts) as typeof usual;
}

/**
 * Reads a stored look. Nothing stored is `null`; a text that holds no look is logged and `null` too, so that
 * the reader keeps what it has.
 */
export function readAvatarConfig(text: string | null | undefined): AvatarConfig | null {
  if (!text) return null;
  try {
    const stored = JSON.parse(text) as AvatarConfig | null;
    if (typeof stored?.accessories !== "object" || stored.accessories === null) {
      throw new TypeError("The stored avatar has no accessories");
    }
    const texts = textsOf({ ...stored });
    return {
      ...stored,
      ...texts,
      gender: texts.gender || "female",
      eyeColor: texts.eyeColor || "#4a90e2",
      accessories: { ...stored.accessories, beard: stored.accessories.beard || false },
    };
  } catch (error) {
    console.error("Failed to load avatar:", error);
    return null;
  }
}
