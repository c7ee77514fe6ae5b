import type { AccessoryId } from "../accessories";
import {
  type AvatarConfig,
  EYE_SHAPES,
  FEMALE_HAIR_STYLES,
  HAIR_COLORS,
  MALE_HAIR_STYLES,
  MOUTH_SHAPES,
  SKIN_TONES,
} from "../catalogue";

/** The other eyes and mouths belong to moods. */
export const OFFERED_EYES = EYE_SHAPES.slice(0, 4);
export const OFFERED_MOUTHS = MOUTH_SHAPES.slice(0, 4);

export const hairStylesFor = (gender: string) =>
  gender === "female" ? FEMALE_HAIR_STYLES : MALE_HAIR_STYLES;

/** Begins the hair anew, and takes off what isn't offered to the other gender. */
export function withGender(config: AvatarConfig, gender: AvatarConfig["gender"]): AvatarConfig {
  const takenOff = gender === "female" ? { beard: false } : { earrings: false, bow: false };
  return {
    ...config,
    gender,
    hairStyle: hairStylesFor(gender)[0]?.value ?? config.hairStyle,
    accessories: { ...config.accessories, ...takenOff },
  };
}

/** What doesn't fit under or behind a thing comes off when that is put on. */
const TAKES_OFF: Partial<Record<AccessoryId, readonly AccessoryId[]>> = {
  sudokuLegendSunglasses: ["sunglasses", "glasses"],
  sudokuLegendBeanie: ["santaHat"],
};

export function withAccessory(config: AvatarConfig, id: AccessoryId, isOn: boolean): AvatarConfig {
  const takenOff = (isOn && TAKES_OFF[id]) || [];
  return {
    ...config,
    accessories: {
      ...config.accessories,
      ...Object.fromEntries(takenOff.map((other) => [other, false])),
      [id]: isOn,
    },
  };
}

const oneOf = (rows: readonly { value: string }[]): string =>
  rows[Math.floor(Math.random() * rows.length)]?.value ?? "";

/** A new look for the same person: gender, eye colour and the wish to follow the moods stay. */
export function randomizeAvatar(
  config: AvatarConfig,
  outfits: readonly { value: string }[],
  hasSantaHat: boolean,
): AvatarConfig {
  const isFemale = config.gender === "female";
  const perhaps = (mayWear: boolean, over = 0.5) => mayWear && Math.random() > over;
  return {
    ...config,
    skinTone: oneOf(SKIN_TONES),
    hairStyle: oneOf(hairStylesFor(config.gender)),
    hairColor: oneOf(HAIR_COLORS),
    eyes: oneOf(OFFERED_EYES),
    mouth: oneOf(OFFERED_MOUTHS),
    outfit: oneOf(outfits),
    accessories: {
      earrings: perhaps(isFemale),
      bow: perhaps(isFemale),
      glasses: perhaps(true),
      beard: perhaps(config.gender === "male", 0.7),
      santaHat: perhaps(hasSantaHat),
    },
  };
}
