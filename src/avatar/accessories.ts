/**
 * Everything that an avatar can wear or have around it. Each group is in the order in which it is drawn,
 * later ones over earlier ones; of the shop's hats and glasses only the first one that is on shows.
 */

export const BACKGROUND_ITEMS = [
  "raccoonPants",
  "moonPhase",
  "fireworks",
  "sparkleStars",
  "digitalClock2048",
  "auroraBackground",
  "cityLightsBackground",
  "snowFox",
] as const;

export const BUILT_IN_HATS = [
  "santaHat",
  "sudokuLegendBeanie",
  "raccoonEars",
  "catHat",
  "snapbackCap",
] as const;

export const SHOP_HATS = [
  "phoenixHood",
  "wizardHat",
  "goldenCrown",
  "strawHat",
  "crimsonSnapback",
  "mintSnapback",
  "daisyCap",
  "bucketHat",
  "sunsetBeanie",
] as const;

export const SHOP_GLASSES = [
  "cyberVisor",
  "rainbowShades",
  "pixelShades",
  "starShades",
  "heartGlasses",
  "roundGoldGlasses",
] as const;

export const FACE_ITEMS = [
  "catEyes",
  "earrings",
  "bow",
  "glasses",
  "sunglasses",
  "sudokuLegendSunglasses",
  "beard",
] as const;

export const NECK_ITEMS = ["goldChain", "silverChain", "redScarf"] as const;

export const SHOP_PETS = [
  "owlPet",
  "turtlePet",
  "butterflyPet",
  "hedgehogPet",
  "penguinPet",
  "bunnyPet",
  "hamsterPet",
  "koalaPet",
  "duckPet",
  "redPandaPet",
  "axolotlPet",
  "catPet",
] as const;

export const FRONT_ITEMS = ["palmTree", "squirrel", "ant", "pixelBat", "raccoonPet", ...SHOP_PETS] as const;

export const ACCESSORY_IDS = [
  ...BACKGROUND_ITEMS,
  ...BUILT_IN_HATS,
  ...SHOP_HATS,
  ...FACE_ITEMS,
  ...SHOP_GLASSES,
  ...NECK_ITEMS,
  ...FRONT_ITEMS,
  "walkingDog",
] as const;

export type AccessoryId = (typeof ACCESSORY_IDS)[number];

/** What the record says about accessories: ids of a later version stay in it and are never drawn. */
export type Accessories = Partial<Record<string, boolean>>;
