import type { ReactNode } from "react";
import { BLACK, line, MAIN, open, PART } from "../kit/lines";

/** What the renderer tells every outfit. Left and right are those of the picture; angles turn clockwise. */
export interface OutfitProps {
  skinTone: string;
  leftArmRotation?: number;
  rightArmRotation?: number;
}

export const Neck = ({ skinTone }: { skinTone: string }) => (
  <rect x={42} y={62} width={16} height={5} fill={skinTone} {...line(PART)} />
);

/** Turns an arm about the middle of its sleeve. In a style of its own, so that an exported picture keeps it. */
export const Arm = ({
  x,
  pivot = 77.5,
  degrees = 0,
  children,
}: {
  x: number;
  pivot?: number;
  degrees?: number;
  children: ReactNode;
}) => (
  <g
    style={{
      transform: `rotate(${degrees}deg)`,
      transformOrigin: `${x}px ${pivot}px`,
      transition: "transform 0.6s ease-in-out",
    }}
  >
    {children}
  </g>
);

export const Hand = ({ x, y = 86, skinTone }: { x: number; y?: number; skinTone: string }) => (
  <circle cx={x} cy={y} r={3} fill={skinTone} {...line(PART)} />
);

const TORSO = { x: 33, y: 67, width: 34, height: 22, rx: 5 };

/** The torso's outline once more, over what moves behind it or rises from the hem. */
export const TorsoEdge = ({ outline }: { outline: string }) => <rect {...TORSO} {...open(MAIN, outline)} />;

type Pair<T> = readonly [left: T, right: T];
const pair = <T extends number | string>(value: T | Pair<T>): Pair<T> =>
  typeof value === "object" ? value : [value, value];

interface BodyProps extends OutfitProps {
  /** Sleeves and torso, unless `torso` names a fill of its own. Two values are those of the left and the right. */
  cloth: string | Pair<string>;
  torso?: string;
  outline?: string | Pair<string>;
  torsoOutline?: string;
  sleeveLine?: number;
  trousers: string;
  shoes: string | Pair<string>;
  /** The outline of legs and shoes. */
  legOutline?: string;
  shoeOutline?: string;
  shoeLine?: number;
  /** A filter over sleeves, torso and shoes. */
  filter?: string;
  /** Drawn on each sleeve, which is 8 wide and whose middle lies on `x`. */
  onSleeve?: (x: number) => ReactNode;
  onLegs?: ReactNode;
  onShoes?: ReactNode;
  /** What lies on the torso: hood line, drawstrings, collar, emblem. */
  children?: ReactNode;
}

/** The body that most outfits share: neck, arms, torso, legs, shoes, and what lies on each of them. */
export function Body({
  skinTone,
  leftArmRotation,
  rightArmRotation,
  cloth,
  outline = BLACK,
  torso = pair(cloth)[0],
  torsoOutline = pair(outline)[0],
  sleeveLine = PART,
  trousers,
  shoes,
  legOutline = BLACK,
  shoeOutline = legOutline,
  shoeLine = PART,
  filter,
  onSleeve,
  onLegs,
  onShoes,
  children,
}: BodyProps) {
  const sleeves = pair(cloth);
  const outlines = pair(outline);
  const angles = [leftArmRotation, rightArmRotation];
  const [leftShoe, rightShoe] = pair(shoes);
  return (
    <g>
      <Neck skinTone={skinTone} />
      {([32, 68] as const).map((x, i) => (
        <Arm key={x} x={x} degrees={angles[i]}>
          <rect
            x={x - 4}
            y={70}
            width={8}
            height={15}
            rx={3}
            fill={sleeves[i]}
            filter={filter}
            {...line(sleeveLine, outlines[i])}
          />
          {onSleeve?.(x)}
          <Hand x={x} skinTone={skinTone} />
        </Arm>
      ))}
      <rect {...TORSO} fill={torso} filter={filter} {...line(MAIN, torsoOutline)} />
      {children}
      <g fill={trousers} {...line(PART, legOutline)}>
        <rect x={40} y={89} width={8} height={10} rx={1} />
        <rect x={52} y={89} width={8} height={10} rx={1} />
      </g>
      {onLegs}
      <g {...line(shoeLine, shoeOutline)} filter={filter}>
        <rect x={37} y={98} width={12} height={7} rx={3} fill={leftShoe} />
        <rect x={51} y={98} width={12} height={7} rx={3} fill={rightShoe} />
      </g>
      {onShoes}
    </g>
  );
}
