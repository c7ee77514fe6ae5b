import type { ItemDrawings } from "../itemDrawing";
import { AntLayer } from "./AntLayer";
import { DigitalClock2048Layer } from "./DigitalClock2048Layer";
import { FireworksLayer } from "./FireworksLayer";
import { MoonPhaseLayer } from "./MoonPhaseLayer";
import { PalmTreeLayer } from "./PalmTreeLayer";
import { PixelBatLayer } from "./PixelBatLayer";
import { RaccoonPetLayer } from "./RaccoonPetLayer";
import { SnakeGodLayer } from "./SnakeGodLayer";
import { SnowFoxLayer } from "./SnowFoxLayer";
import { SparkleStarsLayer } from "./SparkleStarsLayer";
import { SquirrelLayer } from "./SquirrelLayer";
import { WalkingCatLayer } from "./WalkingCatLayer";
import { WalkingDogLayer } from "./WalkingDogLayer";

/** Scenery, effects and animals that don't come from the shop. */
export const SCENERY_DRAWINGS: ItemDrawings = {
  moonPhase: MoonPhaseLayer,
  fireworks: FireworksLayer,
  sparkleStars: SparkleStarsLayer,
  digitalClock2048: DigitalClock2048Layer,
  snowFox: SnowFoxLayer,
  palmTree: PalmTreeLayer,
  squirrel: SquirrelLayer,
  ant: AntLayer,
  pixelBat: PixelBatLayer,
  raccoonPet: RaccoonPetLayer,
  snakeGod: SnakeGodLayer,
  walkingCat: WalkingCatLayer,
  walkingDog: WalkingDogLayer,
};
