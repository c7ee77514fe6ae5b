/*
 * Four small furry animals, each drawn around 0, 0 and moved into place by Placed. They share the
 * kit's ears, paws and muzzles, and each has a colour object whose keys match the props of those
 * parts, so it can be spread into them. Tails and ears come before the head or body that covers
 * their roots, and faces come last. Each animal moves in its own small way, with loops of
 * different lengths.
 */
import { AnimalEye, Ear, FUR_LINES, Muzzle, Paw, Placed, Tail, Whiskers } from "../kit/animals";
import { FINE, line, soft } from "../kit/lines";
import { Loop, Pulse, Turn } from "../kit/motion";
import { Lettering, Mirrored } from "../kit/signs";

/**
 * The paws take just the outline from here, as their fill is pink.
 */
const HAMSTER = { fill: "#f59e0b", outline: FUR_LINES.hamster };

/**
 * Head and body are a single path, so there is no neck line to hide. The cheeks widen from 1.6 to
 * 1.9 and back, which looks like chewing, and the muzzle is drawn over their inner edges.
 */
export const HamsterPetLayer = () => (
  <Placed at={[26, 110]}>
    <Ear at={[-3.8, -4.6]} width={3.6} height={3.4} tilt={-24} shape="round" inside="#fbcfe8" {...HAMSTER} />
    <Ear at={[3.8, -4.6]} width={3.6} height={3.4} tilt={24} shape="round" inside="#fbcfe8" {...HAMSTER} />
    <path
      d="M0 -6.4C4.6 -6.4 6 -3.4 6.2 -0.4C7.4 3.4 5.6 6.6 0 6.6C-5.6 6.6 -7.4 3.4 -6.2 -0.4C-6 -3.4 -4.6 -6.4 0 -6.4Z"
      fill={HAMSTER.fill}
      {...line(FINE, HAMSTER.outline)}
    />
    <ellipse cy={3} rx={4.2} ry={3.2} fill="#fef3c7" />
    {[-3.6, 3.6].map((x) => (
      <ellipse key={x} cx={x} cy={-0.6} rx={1.6} ry={1.5} fill="#fbbf24">
        <Pulse of="rx" between={[1.6, 1.9]} seconds={1.2} />
      </ellipse>
    ))}
    <Muzzle at={[0, -0.9]} width={4} fill="#fef3c7" nose="#be185d" />
    <AnimalEye at={[-2.4, -3]} />
    <AnimalEye at={[2.4, -3]} />
    <g fill="#fbcfe8" {...line(0.6, HAMSTER.outline)}>
      <ellipse cx={-1.5} cy={2.6} rx={1.2} ry={0.9} />
      <ellipse cx={1.5} cy={2.6} rx={1.2} ry={0.9} />
    </g>
    <Paw at={[-2.9, 6.5]} width={3.2} fill="#fbcfe8" outline={HAMSTER.outline} />
    <Paw at={[2.9, 6.5]} width={3.2} fill="#fbcfe8" outline={HAMSTER.outline} />
  </Placed>
);

/**
 * Its outline colour also paints the letter beside the head.
 */
const KOALA = { fill: "#d1d5db", outline: FUR_LINES.koala };
/**
 * The const assertion keeps shape as the literal "round" and not any string.
 */
const KOALA_EAR = { width: 6, height: 5.6, shape: "round", inside: "#f9a8d4", ...KOALA } as const;

/** Asleep. */
export const KoalaPetLayer = () => (
  <Placed at={[108, 64]}>
    <g fill={KOALA.fill} {...line(FINE, KOALA.outline)}>
      <ellipse cy={8.6} rx={5.6} ry={5.8} />
      <ellipse cy={9.4} rx={3.4} ry={4} fill="#f3f4f6" stroke="none" />
    </g>
    <Paw at={[-3.4, 13.6]} width={4} {...KOALA} />
    <Paw at={[3.4, 13.6]} width={4} {...KOALA} />
    <Ear at={[-4.6, -2]} tilt={-46} {...KOALA_EAR} />
    <Ear at={[4.6, -2]} tilt={46} {...KOALA_EAR}>
      <Turn degrees={[0, 10, 0, 0]} keyTimes={[0, 0.05, 0.1, 1]} seconds={4.2} />
    </Ear>
    <ellipse rx={6.2} ry={5.6} fill={KOALA.fill} {...line(FINE, KOALA.outline)} />
    <path
      d="M-4.2 -0.6Q-3.1 0.7 -2 -0.6M2 -0.6Q3.1 0.7 4.2 -0.6M-1.2 3.5Q0 4.5 1.2 3.5"
      {...soft(0.8, "#374151")}
    />
    <ellipse cy={0.6} rx={1.5} ry={2.2} fill="#374151" />
    <ellipse cx={0.5} cy={-0.4} rx={0.4} ry={0.5} fill="white" opacity={0.6} />
    <Lettering at={[9.4, -7.6]} size={5} fill={KOALA.outline}>
      z
      <Pulse of="opacity" between={[0, 1]} seconds={2.8} />
    </Lettering>
  </Placed>
);

/**
 * Goes to the ears whole; paws, belly and tail bring darker colours of their own.
 */
const PANDA = { fill: "#ea580c", outline: FUR_LINES.redPanda };
/**
 * Starts at 4, 10.6, the point the tail turns about. Move one and the other must follow, or the
 * tail comes loose from the body.
 */
const PANDA_TAIL = "M4 10.6C10.4 12 13.4 8 12.4 3.4C11.8 0.4 13 -2 14.4 -2.6";

/**
 * Read as a dash list, the rings lie at 24 to 33, 46 to 55 and 68 to 77 along the tail. Brows and
 * cheeks are written for the right side and Mirrored adds the left; the muzzle comes after them
 * and overlaps the cheeks.
 */
export const RedPandaPetLayer = () => (
  <Placed at={[-7, 86]}>
    <g>
      <Turn degrees={[-6, 6, -6]} about={[4, 10.6]} seconds={2.6} />
      <Tail d={PANDA_TAIL} width={4.2} fill="#c2410c" outline={PANDA.outline} rings="0 24 9 13 9 13 9 100" />
    </g>
    <g fill={PANDA.fill} {...line(FINE, PANDA.outline)}>
      <ellipse cy={8.4} rx={5.4} ry={6} />
      <ellipse cy={9.4} rx={3} ry={4.2} fill="#7c2d12" stroke="none" />
    </g>
    <Paw at={[-2.8, 13.8]} width={4.4} fill="#7c2d12" outline="#431407" />
    <Paw at={[2.8, 13.8]} width={4.4} fill="#7c2d12" outline="#431407" />
    <Ear at={[-4.2, -3]} width={4.6} height={5} tilt={-22} inside="#ffedd5" {...PANDA} />
    <Ear at={[4.2, -3]} width={4.6} height={5} tilt={22} inside="#ffedd5" {...PANDA} />
    <ellipse rx={6.4} ry={5.4} fill={PANDA.fill} {...line(FINE, PANDA.outline)} />
    <g fill="#ffedd5">
      <Mirrored about={0}>
        <ellipse cx={2.6} cy={-2.6} rx={1.3} ry={0.8} />
        <ellipse cx={4} cy={1.8} rx={1.7} ry={1.9} />
      </Mirrored>
    </g>
    <Muzzle at={[0, 2.1]} width={5} fill="#ffedd5" />
    <AnimalEye at={[-2.6, -0.5]} />
    <AnimalEye at={[2.6, -0.5]} />
  </Placed>
);

/**
 * Spread into the tail and ears, while the paws combine its outline with a lighter fill.
 */
const CAT = { fill: "#78716c", outline: "#44403c" };
/**
 * Its first point, 4.4 6.4, is again the pivot of the swing.
 */
const CAT_TAIL = "M4.4 6.4C9.4 7.4 10.8 3.4 9 0.6C8 -1 9 -3 10.6 -2.8";

/**
 * The eyes are drawn by hand, since the pupils move by themselves. A pupil keeps its radius of 0.7
 * until 1.8 s, shrinks to 0.1 at 2 s and is back at 2.2 s of the 4 s loop, while the yellow around
 * it stays.
 */
export const CatPetLayer = () => (
  <Placed at={[80, 108]}>
    <g>
      <Turn degrees={[-8, 10, -8]} about={[4.4, 6.4]} seconds={3.2} />
      <Tail d={CAT_TAIL} width={2} outlineWidth={0.8} {...CAT} />
    </g>
    <ellipse cy={3.8} rx={5} ry={4.8} fill={CAT.fill} {...line(FINE, CAT.outline)} />
    <Paw at={[-2.1, 7.9]} width={3.8} fill="#d6d3d1" outline={CAT.outline} />
    <Paw at={[2.1, 7.9]} width={3.8} fill="#d6d3d1" outline={CAT.outline} />
    <Ear at={[-3.3, -6.6]} width={4} height={4.6} tilt={-16} inside="#f9a8d4" {...CAT} />
    <Ear at={[3.3, -6.6]} width={4} height={4.6} tilt={16} inside="#f9a8d4" {...CAT} />
    <ellipse cy={-3.6} rx={5.5} ry={4.6} fill={CAT.fill} {...line(FINE, CAT.outline)} />
    <Muzzle at={[0, -1.9]} width={4.4} fill="#d6d3d1" nose="#ec4899" />
    <Whiskers at={[0, -2.2]} reach={7.4} gap={3} color={CAT.outline} />
    {[-2.4, 2.4].map((x) => (
      <g key={x}>
        <ellipse cx={x} cy={-4.4} rx={1.3} ry={1.3} fill="#fef9c3" />
        <circle cx={x} cy={-4.4} r={0.7} fill="#1c1917">
          <Loop of="r" values={[0.7, 0.7, 0.1, 0.7, 0.7]} keyTimes={[0, 0.45, 0.5, 0.55, 1]} seconds={4} />
        </circle>
      </g>
    ))}
  </Placed>
);
