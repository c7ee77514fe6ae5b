/*
 * Draws three outfits as SVG groups from a skin tone and two arm angles. The T-shirt and the dress
 * set out their own neck, arms, torso, legs and shoes, while the third hands the figure on to Body
 * and adds only colours and the details laid over it. SVG paints in document order, so in the
 * first two the arms come before the torso, which then covers their inner edge.
 */
import { HoodLine, Drawstrings, ShineMarks } from "../kit/clothes";
import { line, MAIN, PART } from "../kit/lines";
import { Arm, Body, Hand, Neck, type OutfitProps } from "./Body";

/** A T-shirt: bare arms without hands, and a shorter torso. */
export const Casual = ({ skinTone, leftArmRotation, rightArmRotation }: OutfitProps) => (
  <g>
    <Neck skinTone={skinTone} />
    <g fill={skinTone} {...line(PART)}>
      <Arm x={32} degrees={leftArmRotation}>
        <rect x={28} y={70} width={8} height={15} rx={3} />
      </Arm>
      <Arm x={68} degrees={rightArmRotation}>
        <rect x={64} y={70} width={8} height={15} rx={3} />
      </Arm>
    </g>
    <rect x={35} y={67} width={30} height={20} rx={4} fill="#e74c3c" {...line(MAIN)} />
    <g fill="#3498db" {...line(PART)}>
      <rect x={40} y={87} width={8} height={12} rx={1} />
      <rect x={52} y={87} width={8} height={12} rx={1} />
    </g>
    <g fill="#2ecc71" {...line(PART)}>
      <rect x={37} y={98} width={12} height={7} rx={3} />
      <rect x={51} y={98} width={12} height={7} rx={3} />
    </g>
  </g>
);

/**
 * The bodice and skirt are one path that widens from 30 at y 67 to 36 at y 95. The legs begin at
 * 93, over the last two units of the hem, and the shoes from 98 cover the last unit of the legs.
 */
export const Dress = ({ skinTone, leftArmRotation, rightArmRotation }: OutfitProps) => {
  // Here x is the middle of the sleeve: 32 gives a rectangle from 28 to 36. The hand sits inside
  // the same Arm, so it takes the same angle as its sleeve.
  const arm = (x: number, degrees: number | undefined) => (
    <Arm x={x} pivot={76} degrees={degrees}>
      <rect x={x - 4} y={70} width={8} height={12} rx={3} fill="#ff69b4" {...line(PART)} />
      <Hand x={x} y={83} skinTone={skinTone} />
    </Arm>
  );
  return (
    <g>
      <Neck skinTone={skinTone} />
      {arm(32, leftArmRotation)}
      {arm(68, rightArmRotation)}
      <path d="M35 67H65L68 95H32Z" fill="#ff69b4" {...line(MAIN)} />
      <g fill={skinTone} {...line(PART)}>
        <rect x={40} y={93} width={7} height={6} rx={1} />
        <rect x={53} y={93} width={7} height={6} rx={1} />
      </g>
      <g fill="#ffffff" {...line(PART)}>
        <rect x={37} y={98} width={11} height={7} rx={3} />
        <rect x={52} y={98} width={11} height={7} rx={3} />
      </g>
    </g>
  );
};

/**
 * The figure is spread first, so the colours given here win over props of the same name.
 */
export const Hoodie = (figure: OutfitProps) => (
  <Body {...figure} cloth="#9b59b6" trousers="#34495e" shoes="#e74c3c" onShoes={<ShineMarks opacity={0.7} />}>
    <HoodLine depth={60} />
    <Drawstrings />
  </Body>
);
