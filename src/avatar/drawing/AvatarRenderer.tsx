/*
 * Turns an avatar's configuration into one SVG, stacking the layers in the order they are written,
 * since later shapes cover earlier ones. Accessories are first reduced to what shows, then drawn
 * in groups between body, hair and face. Whatever sits on the head lies inside a group that tilts
 * with it, while neck and front items stay upright. Hooks supply the movement: blinking, head tilt
 * and arm angles flow from here into the layers.
 */
import { useRef } from "react";
import {
  type AccessoryId,
  BACKGROUND_ITEMS,
  BUILT_IN_HATS,
  FRONT_ITEMS,
  NECK_ITEMS,
  SHOP_GLASSES,
  SHOP_HATS,
} from "../accessories";
import type { AvatarConfig } from "../catalogue";
import { EyebrowsLayer, EyesLayer } from "./face/EyesLayer";
import { HairBackLayer } from "./face/HairBackLayer";
import { HairFrontLayer } from "./face/HairFrontLayer";
import { MouthLayer } from "./face/MouthLayer";
import { GotchiCompanionLayer } from "./GotchiCompanionLayer";
import type { DrawnId } from "./itemDrawing";
import { ITEM_DRAWINGS } from "./itemTable";
import { PictureNumber, useNewPictureNumber } from "./kit/definitions";
import { line, MAIN } from "./kit/lines";
import { Mirrored } from "./kit/signs";
import { OutfitLayer } from "./outfits/OutfitLayer";
import { usePictureClock } from "./pictureClock";
import { useGotchiStage } from "./useGotchiStage";
import { useIdleMovement } from "./useIdleMovement";
import { whatShows } from "./whatShows";

/**
 * The view box is 120 by 135 units in a square, so the height sets the scale: at 200 pixels a unit
 * is 200 / 135, about 1.48 pixels. That leaves 7.5 spare units on either side, hence the x of
 * -17.5 from which `exportAvatarSvg` measures its square.
 */
interface AvatarRendererProps {
  /**
   * Drawn as given: `autoMood` isn't read here, so a caller who wants the mood's face has to apply
   * `withMoodFace` first.
   */
  config: AvatarConfig;
  /** Width and height in pixels. Some drawings reach over them. */
  size?: number;
  className?: string;
  /** Blinks, tilts its head, waves, and has somebody walking past. */
  animate?: boolean;
  /**
   * Has an effect only together with `animate`, like the cat or dog that walks past.
   */
  hasSnakeGod?: boolean;
}

/** Draws one avatar. Whatever an avatar is made of lies here, from the bottom to the top. */
export function AvatarRenderer({
  config,
  size = 200,
  className,
  animate = false,
  hasSnakeGod = false,
}: AvatarRendererProps) {
  const picture = useRef<SVGSVGElement>(null);
  const pictureNumber = useNewPictureNumber();
  const mayMove = usePictureClock(picture, size);
  // Movement needs both the caller's wish and the leave of the picture's clock.
  const { isBlinking, headTilt, arms } = useIdleMovement(animate && mayMove);
  const petStage = useGotchiStage();
  const { skinTone, hairStyle, hairColor, eyes, eyeColor } = config;
  // Without `showsEyes` both eyes and eyebrows are left out. Cat eyes replace the eyes alone, and
  // the brows are still drawn over them.
  const { items, showsFrontHair, showsEyes } = whatShows(config.accessories);

  // Every item gets the same properties, whether it uses them or not. An id without a drawing
  // yields nothing. Called directly, as for the walking animals, it skips the check of what is
  // worn.
  const draw = (id: DrawnId) => {
    const Item = ITEM_DRAWINGS[id];
    return Item && <Item key={id} color={hairColor} eyeColor={eyeColor} isBlinking={isBlinking} />;
  };
  // The order of `ids` decides what covers what, not the order in which the configuration names
  // its accessories.
  const drawShown = (ids: readonly AccessoryId[]) => ids.filter((id) => items.has(id)).map(draw);

  return (
    <PictureNumber value={pictureNumber}>
      <svg
        ref={picture}
        xmlns="http://www.w3.org/2000/svg"
        viewBox="-10 -5 120 135"
        width={size}
        height={size}
        className={className}
        style={{ overflow: "visible" }}
        aria-hidden="true"
        data-keeps-time
      >
        {/* Drawings reach over neighbouring buttons: only the square takes clicks. */}
        <g strokeLinejoin="round" pointerEvents="none">
          <g data-stays>
            <rect width={100} height={120} fill="transparent" />
            {drawShown(BACKGROUND_ITEMS)}
            <OutfitLayer
              outfit={config.outfit}
              skinTone={skinTone}
              leftArmRotation={arms.left}
              rightArmRotation={arms.right}
            />
            <HairBackLayer style={hairStyle} color={hairColor} />
            <g
              style={{
                transform: `rotate(${headTilt}deg)`,
                transformOrigin: "50px 37.5px",
                transition: "transform 0.6s ease-in-out",
              }}
            >
              <Head skinTone={skinTone} />
              {showsFrontHair && <HairFrontLayer style={hairStyle} color={hairColor} />}
              {drawShown(BUILT_IN_HATS)}
              {drawShown(SHOP_HATS)}
              {showsEyes && !items.has("catEyes") && (
                <EyesLayer type={eyes} eyeColor={eyeColor} skinTone={skinTone} isBlinking={isBlinking} />
              )}
              {drawShown(["catEyes"])}
              {showsEyes && <EyebrowsLayer type={eyes} />}
              <rect x={48} y={45} width={4} height={2} rx={1} opacity={0.2} />
              <MouthLayer type={config.mouth} />
              <g fill="#ffb6c1" opacity={0.6}>
                <ellipse cx={30} cy={50} rx={5} ry={3} />
                <ellipse cx={70} cy={50} rx={5} ry={3} />
              </g>
              {drawShown(["earrings", "bow", "glasses", "sunglasses"])}
              {drawShown(SHOP_GLASSES)}
              {drawShown(["sudokuLegendSunglasses", "beard"])}
            </g>
            {drawShown(NECK_ITEMS)}
            {drawShown(FRONT_ITEMS)}
            {petStage && <GotchiCompanionLayer stage={petStage} />}
          </g>
          {animate && hasSnakeGod && draw("snakeGod")}
          {animate && draw(items.has("walkingDog") ? "walkingDog" : "walkingCat")}
        </g>
      </svg>
    </PictureNumber>
  );
}

/**
 * The head spans x 20 to 80 and y 10 to 65, so its middle is 50, 37.5. That is the point around
 * which the group in `AvatarRenderer` tilts, so the two must be changed together.
 */
const Head = ({ skinTone }: { skinTone: string }) => (
  <g fill={skinTone} {...line(MAIN)}>
    <rect x={20} y={10} width={60} height={55} rx={12} />
    <Mirrored>
      <ellipse cx={20} cy={40} rx={6} ry={8} />
      <ellipse cx={20} cy={42} rx={3} ry={4} fill="black" stroke="none" opacity={0.1} />
    </Mirrored>
  </g>
);
