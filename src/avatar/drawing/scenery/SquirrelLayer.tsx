/*
 * Draws a squirrel in layers, from the tail at the back to the paws that close over the acorn. The
 * tail swings about 7, 21 in 4 s and the head tilts about 2, 7 in 3 s, so the two drift apart
 * instead of moving as one. Ears and tufts are worked out from side, -1 or 1, around the head's
 * middle at x 2, which puts the ears at -1.6 and 5.6. The acorn comes after the body and before
 * the last two paws, and that order makes it look held.
 */
import { AnimalEye, Ear, Muzzle, Paw, Placed, Whiskers } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Blink, Turn } from "../kit/motion";

/**
 * The keys are prop names of Paw and Ear, which take the whole object by spreading; plain shapes
 * read the two colours one by one.
 */
const FUR = { fill: "#d97706", outline: "#b45309" };

/** Sits at the right foot with an acorn. */
export const SquirrelLayer = () => (
  <Placed at={[95, 85]}>
    <g fill={FUR.fill} {...line(FINE, FUR.outline)}>
      <g>
        <Turn degrees={[-5, 5, -5]} about={[7, 21]} seconds={4} />
        <path d="M5 23C14 28 24.5 22 24.2 9C24 -2 14 -6 11 0C9.4 4 12.4 7.4 15.4 6C17 11 13 15 7 15Z" />
        <path d="M10 21.5C17 21 20.6 15 20 8C19.6 3.4 16.6 1 14.4 1.8" {...soft(1.8, "#fbbf24")} />
      </g>
      <ellipse cx={2.5} cy={15} rx={7} ry={9} />
      <ellipse cx={1.5} cy={16.5} rx={4.2} ry={6.4} fill="#fbbf24" stroke="none" />
    </g>
    <Paw at={[-1.6, 24]} width={5.6} {...FUR} />
    <Paw at={[5.4, 24]} width={5.6} {...FUR} />
    <g>
      <Turn degrees={[-3, 3, -3]} about={[2, 7]} seconds={3} />
      {[-1, 1].map((side) => (
        <g key={side}>
          <path
            d={`M${2 + side * 4.6} -6.4L${2 + side * 5.6} -9.6M${2 + side * 4} -6.4L${2 + side * 4.2} -9.8`}
            {...soft(0.7, FUR.outline)}
          />
          <Ear at={[2 + side * 3.6, -3.6]} width={4} height={5} tilt={side * 14} inside="#fbbf24" {...FUR} />
        </g>
      ))}
      <ellipse cx={2} cy={1} rx={7} ry={6.2} fill={FUR.fill} {...line(FINE, FUR.outline)} />
      <Muzzle at={[2, 3.6]} width={6.6} fill="#fbbf24" />
      <Whiskers at={[2, 3.4]} reach={8} gap={3.6} color={FUR.outline} />
      <g>
        <Blink seconds={4} />
        <AnimalEye at={[-1.2, 0]} radius={1.2} />
        <AnimalEye at={[5.2, 0]} radius={1.2} />
      </g>
    </g>
    <path d="M-0.8 13.4Q-0.6 17.6 1.5 18.6Q3.6 17.6 3.8 13.4Z" fill="#b45309" {...line(0.6, "#78350f")} />
    <path
      d="M-1.6 13.6Q-1.4 10.8 1.5 10.8Q4.4 10.8 4.6 13.6ZM1.5 10.8V9.6"
      fill="#78350f"
      {...line(0.6, "#78350f")}
    />
    <Paw at={[-1.8, 14.8]} width={3.6} {...FUR} />
    <Paw at={[4.8, 14.8]} width={3.6} {...FUR} />
  </Placed>
);
