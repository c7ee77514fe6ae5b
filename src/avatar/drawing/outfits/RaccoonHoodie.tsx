/*
 * Draws a grey hoodie with a raccoon's face on the chest and dark stripes on sleeves and trousers.
 * What is painted later lies on top, so the ears come first, then muzzle, eye patches, eyes and
 * nose.
 */
import { AnimalEye } from "../kit/animals";
import { Drawstrings, HoodLine } from "../kit/clothes";
import { line } from "../kit/lines";
import { Mirrored } from "../kit/signs";
import { Body, type OutfitProps } from "./Body";

const FUR = "#6b7280";
const DARK = "#374151";

/**
 * `Mirrored` reflects about x 50, so the eye patch at 47 also appears at 53, where the second eye
 * sits. The eyes are placed one by one: move both when the patch moves.
 */
export const RaccoonHoodie = (figure: OutfitProps) => (
  <Body
    {...figure}
    cloth={FUR}
    outline={DARK}
    trousers={FUR}
    shoes="#9ca3af"
    legOutline={DARK}
    onSleeve={(x) => <path d={`M${x - 4} 73h8v2h-8zm0 5h8v2h-8z`} fill={DARK} opacity={0.6} />}
    onLegs={
      <path d="M40 92h8v1.5h-8zm0 4h8v1.5h-8zM52 92h8v1.5h-8zm0 4h8v1.5h-8z" fill={DARK} opacity={0.5} />
    }
    onShoes={
      <g fill={DARK}>
        <rect x={37} y={103} width={12} height={2} rx={1} />
        <rect x={51} y={103} width={12} height={2} rx={1} />
      </g>
    }
  >
    <HoodLine depth={58} color={DARK} />
    <Drawstrings color={DARK} />
    <Mirrored>
      <path d="M44.2 77Q42.6 73.6 43.6 73.2Q45.2 73 46.4 75Z" fill="#9ca3af" {...line(0.8, DARK)} />
    </Mirrored>
    <ellipse cx={50} cy={78} rx={6} ry={4} fill="#e5e7eb" {...line(0.8, DARK)} />
    <Mirrored>
      <ellipse cx={47} cy={76} rx={2.5} ry={2} fill={DARK} />
    </Mirrored>
    <AnimalEye at={[47, 76]} />
    <AnimalEye at={[53, 76]} />
    <ellipse cx={50} cy={79} rx={1.2} ry={0.8} fill="#1f2937" />
  </Body>
);
