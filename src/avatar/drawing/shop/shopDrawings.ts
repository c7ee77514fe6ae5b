import type { ItemDrawings } from "../itemDrawing";
import { AuroraBackgroundLayer, CityLightsBackgroundLayer } from "./backgrounds";
import { DuckPetLayer, OwlPetLayer, PenguinPetLayer } from "./birds";
import { BunnyPetLayer } from "./BunnyPetLayer";
import { CrimsonSnapbackLayer, DaisyCapLayer, MintSnapbackLayer, SunsetBeanieLayer } from "./caps";
import { CatPetLayer, HamsterPetLayer, KoalaPetLayer, RedPandaPetLayer } from "./furryPets";
import {
  CyberVisorLayer,
  HeartGlassesLayer,
  PixelShadesLayer,
  RainbowShadesLayer,
  RoundGoldGlassesLayer,
  StarShadesLayer,
} from "./glasses";
import { BucketHatLayer, GoldenCrownLayer, PhoenixHoodLayer, StrawHatLayer, WizardHatLayer } from "./hats";
import { RedScarfLayer, SilverChainLayer } from "./neckwear";
import { RaccoonPantsLayer } from "./RaccoonPantsLayer";
import { AxolotlPetLayer, ButterflyPetLayer, HedgehogPetLayer, TurtlePetLayer } from "./smallPets";

/** The shop's hats, glasses, chains, pets and backgrounds, and the raccoon's tail. */
export const SHOP_DRAWINGS: ItemDrawings = {
  raccoonPants: RaccoonPantsLayer,
  auroraBackground: AuroraBackgroundLayer,
  cityLightsBackground: CityLightsBackgroundLayer,
  phoenixHood: PhoenixHoodLayer,
  wizardHat: WizardHatLayer,
  goldenCrown: GoldenCrownLayer,
  strawHat: StrawHatLayer,
  crimsonSnapback: CrimsonSnapbackLayer,
  mintSnapback: MintSnapbackLayer,
  daisyCap: DaisyCapLayer,
  bucketHat: BucketHatLayer,
  sunsetBeanie: SunsetBeanieLayer,
  cyberVisor: CyberVisorLayer,
  rainbowShades: RainbowShadesLayer,
  pixelShades: PixelShadesLayer,
  starShades: StarShadesLayer,
  heartGlasses: HeartGlassesLayer,
  roundGoldGlasses: RoundGoldGlassesLayer,
  silverChain: SilverChainLayer,
  redScarf: RedScarfLayer,
  owlPet: OwlPetLayer,
  turtlePet: TurtlePetLayer,
  butterflyPet: ButterflyPetLayer,
  hedgehogPet: HedgehogPetLayer,
  penguinPet: PenguinPetLayer,
  bunnyPet: BunnyPetLayer,
  hamsterPet: HamsterPetLayer,
  koalaPet: KoalaPetLayer,
  duckPet: DuckPetLayer,
  redPandaPet: RedPandaPetLayer,
  axolotlPet: AxolotlPetLayer,
  catPet: CatPetLayer,
};
