import type { AvatarConfig } from "./catalogue";

const EXTRAS = { female: ["earrings", "bow", "glasses"], male: ["earrings", "bow", "glasses", "beard"] };

type Row = readonly [name: string, look: string, wears?: readonly string[]];

/** One look a row: skin tone, hair style and colour, eyes and their colour, mouth, outfit. */
const presets = (gender: "female" | "male", rows: readonly Row[]) =>
  rows.map(([name, look, wears = []]) => {
    const [skinTone = "", hairStyle = "", hairColor = "", eyes = "", eyeColor = "", mouth = "", outfit = ""] =
      look.split(" ");
    const accessories = Object.fromEntries(EXTRAS[gender].map((id) => [id, wears.includes(id)]));
    const config: AvatarConfig = {
      gender,
      skinTone,
      hairStyle,
      hairColor,
      eyes,
      eyeColor,
      mouth,
      outfit,
      accessories,
    };
    return { name, config };
  });

export const AVATAR_PRESETS = [
  ...presets("female", [
    ["Blonde Wavy", "#ffd7ba long-wavy #f4d291 normal #4a90e2 smile casual", ["earrings"]],
    ["Pink Mermaid", "#f0c7a5 long-straight #ff69b4 sparkle #27ae60 happy dress"],
    ["Cute Braid", "#daa88e side-braid #8b5a3c cute #8b5a3c cute dress", ["earrings"]],
    ["Cool Purple", "#f0c7a5 ponytail-high #9b59b6 sparkle #7f8c8d playful hoodie", ["earrings", "glasses"]],
    ["Wild Curls", "#c68b65 curly-wild #2d3748 happy #8b5a3c smile casual"],
  ]),
  ...presets("male", [
    ["Casual Guy", "#ffd7ba short-spiky #8b5a3c normal #8b5a3c smile casual"],
    ["Cool Dude", "#daa88e undercut #2d3748 normal #4a90e2 smile hoodie", ["glasses"]],
    ["Gentleman", "#f0c7a5 side-part #8b5a3c normal #27ae60 smile casual", ["beard"]],
    ["Sporty", "#c68b65 buzz-cut #2d3748 normal #4a90e2 smile hoodie"],
  ]),
];
