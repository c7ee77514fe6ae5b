/*
 * Draws a sitting raccoon from back to front: tail, body, paws, head. The tail and the head are
 * groups with a Turn of their own, so whatever belongs to one must stay inside its group to move
 * with it, while the body and paws keep still. In the head the ears come before the face, whose
 * outline covers their base. Both eyes come last and share one Blink, so they close together.
 */
import { AnimalEye, Ear, Muzzle, Paw, Placed, Tail, Whiskers } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Blink, Turn } from "../kit/motion";
import { Mirrored } from "../kit/signs";

/**
 * Also fills the mask round the eyes and the tip of the tail.
 */
const DARK = "#374151";
/**
 * Spread onto the tail and the ears, which take both values as props. The body and face are plain
 * shapes, so they read only the fill and draw their line separately.
 */
const FUR = { fill: "#6b7280", outline: DARK };
/**
 * The curve starts at [-4, 25], the pivot of the tail's Turn, so the root stays put while the rest
 * sways. It ends at [-16.6, 3.4], under the dark circle at [-17, 4]. Moving either end means
 * moving its partner too.
 */
const TAIL = "M-4 25C-14 28 -21 22 -20.4 13C-20 8 -18.4 5 -16.6 3.4";

/** Sits to the left of the figure. */
export const RaccoonPetLayer = () => (
  <Placed at={[-25, 75]}>
    <g>
      <Turn degrees={[-8, 8, -8]} about={[-4, 25]} seconds={3} />
      <Tail d={TAIL} width={7} rings="0 18 8 12 8 12 8 12 8 100" {...FUR} />
      <circle cx={-17} cy={4} r={3.6} fill={DARK} />
    </g>
    <ellipse cy={19} rx={8.4} ry={10} fill={FUR.fill} {...line(FINE, DARK)} />
    <ellipse cy={20.6} rx={5.2} ry={7.2} fill="#9ca3af" />
    <Paw at={[-4.4, 28.8]} width={6.4} fill="#4b5563" outline={DARK} />
    <Paw at={[4.4, 28.8]} width={6.4} fill="#4b5563" outline={DARK} />
    <Paw at={[-2.8, 17.6]} width={4} fill="#4b5563" outline={DARK} />
    <Paw at={[2.8, 17.6]} width={4} fill="#4b5563" outline={DARK} />
    <g>
      <Turn degrees={[-3, 3, -3]} about={[0, 10]} seconds={4} />
      <Ear at={[-6, -2]} width={6} height={6} tilt={-24} shape="round" inside="#d1d5db" {...FUR} />
      <Ear at={[6, -2]} width={6} height={6} tilt={24} shape="round" inside="#d1d5db" {...FUR} />
      <path
        d="M0 -5C6 -5 9 -2 9.4 2Q10.4 4.6 12 5.6Q9.6 7 8 7.4Q5 11 0 11Q-5 11 -8 7.4Q-9.6 7 -12 5.6Q-10.4 4.6 -9.4 2C-9 -2 -6 -5 0 -5Z"
        fill={FUR.fill}
        {...line(FINE, DARK)}
      />
      <Mirrored about={0}>
        <path d="M1.4 1Q3 -1.6 6 -0.8Q9.4 1 9 4.4Q6 7 3 5.4Q1.2 3.6 1.4 1Z" fill={DARK} />
        <path d="M1.6 -1.6Q4.4 -3.6 7.4 -1.4" {...soft(FINE, "#e5e7eb")} />
      </Mirrored>
      <Muzzle at={[0, 6.8]} width={7.4} fill="#e5e7eb" />
      <Whiskers at={[0, 6.8]} reach={11} gap={4.6} color="#9ca3af" />
      <g>
        <Blink seconds={4.5} />
        {[-4.4, 4.4].map((x) => (
          <g key={x}>
            <circle cx={x} cy={2.4} r={1.9} fill="#e5e7eb" />
            <AnimalEye at={[x, 2.4]} radius={1.5} />
          </g>
        ))}
      </g>
    </g>
  </Placed>
);
