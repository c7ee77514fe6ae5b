/*
 * Draws a sitting bunny, with the ears first so that the head covers their roots.
 */
import { AnimalEye, Ear, Muzzle, Paw, Placed, Whiskers } from "../kit/animals";
import { FINE, line } from "../kit/lines";
import { Turn } from "../kit/motion";

const FUR = { fill: "#f5f5f4", outline: "#a8a29e" };
/**
 * Shared by both ears; place and tilt are added where they are used.
 */
const EAR = { width: 3.6, height: 9.5, inside: "#f9a8d4", shape: "round", ...FUR } as const;

/**
 * Just the right ear twitches: it tips by 18 degrees within 0.23 s, is back by 0.46 s and rests
 * until 3.8 s are over.
 */
export const BunnyPetLayer = () => (
  <Placed at={[106, 84]}>
    <Ear at={[-2.2, -4.4]} tilt={-8} {...EAR} />
    <Ear at={[2.2, -4.4]} tilt={8} {...EAR}>
      <Turn degrees={[0, -18, 0, 0]} keyTimes={[0, 0.06, 0.12, 1]} seconds={3.8} />
    </Ear>
    <g fill={FUR.fill} {...line(FINE, FUR.outline)}>
      <circle cx={6} cy={10.5} r={2.2} />
      <ellipse cy={8.5} rx={5.6} ry={6} />
      <circle r={5.4} />
    </g>
    <Paw at={[-2.7, 13.8]} width={4.6} {...FUR} />
    <Paw at={[2.7, 13.8]} width={4.6} {...FUR} />
    <Muzzle at={[0, 1.9]} width={4.6} fill="white" nose="#ec4899" />
    <Whiskers at={[0, 1.6]} reach={6.8} gap={3} color={FUR.outline} />
    <AnimalEye at={[-2.4, -0.7]} />
    <AnimalEye at={[2.4, -0.7]} />
  </Placed>
);
