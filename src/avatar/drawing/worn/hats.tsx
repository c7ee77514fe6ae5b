/*
 * Draws hats from shared cap parts, apart from the santa hat, which has its own outline. What
 * sticks out behind a cap, such as ears or a brim, is painted before the shell; band, lettering
 * and faces follow it, as the shell would otherwise cover them. The beanie also defines a gradient
 * and a glow, which its shapes use by name.
 */
import { Ear, Whiskers } from "../kit/animals";
import { CapBand, CapButton, CapSeams, CapShell, SideBrim } from "../kit/caps";
import { Glow, Rainbow, RAINBOW_OF_THREE, usePaint } from "../kit/definitions";
import { FINE, line, MAIN, PART, soft } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { CrownSign, Lettering, Mirrored } from "../kit/signs";

/**
 * The pompom is two equal circles. The upper one fades to 0.8, and the solid grey one below then
 * shines through in place of the background, so it seems to shimmer without turning transparent.
 * The faint shadow comes before the white brim, so that only its lower edge shows on the forehead.
 */
export const SantaHatLayer = () => (
  <g>
    <path
      d="M21 26Q15 25 15 20C15 5 30 -3 52 -3C72 -3 85 5 85 20Q84 22.5 79 23Z"
      fill="#c41e3a"
      {...line(2.5)}
    />
    <path d="M44 5Q62 -0.5 75 9.5" {...soft(PART, "#8f1329")} />
    <ellipse cx={50} cy={30.5} rx={30} ry={2.5} opacity={0.1} />
    <rect x={18} y={20} width={64} height={10} rx={5} fill="white" {...line(MAIN)} />
    <circle cx={82} cy={12} r={8} fill="#e2e8f0" {...line(MAIN)} />
    <circle cx={82} cy={12} r={8} fill="white" {...line(MAIN)}>
      <Pulse of="opacity" between={[0.8, 1]} seconds={1.6} />
    </circle>
  </g>
);

/**
 * The dark ear tips use the ear's own radii, 8 and 10, for their upper arc, so they follow its
 * edge exactly. Resizing an ear means changing this arc too.
 */
export const RaccoonEarsLayer = () => (
  <g>
    <Mirrored>
      <ellipse cx={22} cy={4} rx={8} ry={10} fill="#6b7280" {...line(MAIN, "#374151")} />
      <ellipse cx={22} cy={5.5} rx={4.5} ry={6.5} fill="#9ca3af" />
      <path d="M15.2 -1.3A8 10 0 0 1 28.8 -1.3Q22 -3.8 15.2 -1.3Z" fill="#374151" />
    </Mirrored>
    <CapShell fill="#6b7280" outline="#374151" />
    <path d="M30 20Q50 9 70 20" {...soft(3, "#374151")} />
    <CapBand fill="#4b5563" outline="#374151" from={24} to={32} />
  </g>
);

/**
 * The whiskers get their opacity from a group around them, while nose and cheek spots stay outside
 * it and keep their own strength.
 */
export const CatHatLayer = () => (
  <g>
    <Mirrored>
      <Ear
        at={[22, 13]}
        width={12}
        height={18}
        tilt={-15}
        fill="#f97316"
        outline="#ea580c"
        inside="#fda4af"
      />
      <path d="M19.6 2.6L20.5 6.4" stroke="#fed7aa" strokeWidth={1.2} strokeLinecap="round" />
    </Mirrored>
    <CapShell fill="#f97316" outline="#ea580c" />
    <CapBand fill="#ea580c" outline="#c2410c" from={24} to={32} />
    <g fill="#fed7aa" opacity={0.7}>
      <circle cx={35} cy={20} r={2} />
      <circle cx={65} cy={20} r={2} />
    </g>
    <ellipse cx={50} cy={22} rx={2.4} ry={1.6} fill="#fda4af" />
    <g opacity={0.5}>
      <Whiskers at={[50, 20]} gap={20} reach={28} color="#c2410c" />
    </g>
  </g>
);

/**
 * Sticker and lettering share one rotated group, so they tilt together with the brim they lie on.
 * The shell comes afterwards and overlaps the brim's inner end.
 */
export const SnapbackCapLayer = () => (
  <g>
    <SideBrim side="right" fill="#1e3a5f" outline="#0f2744" />
    <g transform="rotate(-2 100 28)">
      <ellipse cx={101} cy={27.8} rx={9} ry={2.2} fill="#10b981" />
      <Lettering at={[101, 28.7]} size={2.5} fill="white">
        NEW
      </Lettering>
    </g>
    <CapShell fill="#1e3a5f" outline="#0f2744">
      <CapSeams color="#0f2744" />
    </CapShell>
    <CapBand fill="#152d4a" outline="#0f2744" from={24} to={30} />
    <CapButton fill="#1e3a5f" outline="#0f2744" radius={3} />
    <Lettering at={[50, 21]} size={10} fill="white">
      NY
    </Lettering>
  </g>
);

/**
 * Shell and band alone stand in the filtered group; pompom and crown stay outside and keep sharp
 * edges. These two pulse in 1.8 and 2 seconds, so they meet in the same phase just once in 18
 * seconds.
 */
export function SudokuLegendBeanieLayer() {
  const paint = usePaint();
  // One paint for the outlines of shell, band and pompom and for the crown's fill. The name must
  // be the one given to Rainbow below.
  const rainbow = paint("beanieGradient");
  const cloth = { fill: "#111827", outline: rainbow };
  return (
    <g>
      <Rainbow name="beanieGradient" starts={RAINBOW_OF_THREE} seconds={4} />
      <Glow name="beanieGlow" blur={1.5} />
      <g filter={paint("beanieGlow")}>
        <CapShell {...cloth} outlineWidth={2.5} />
        <CapBand {...cloth} from={26} to={34} round={4} outlineWidth={MAIN} />
      </g>
      <path d="M35 10V25M50 14V25M65 10V25" {...soft(FINE, "#6b7280")} opacity={0.4} />
      <circle cx={50} cy={8} r={5} fill="#111827" {...line(MAIN, rainbow)}>
        <Pulse of="opacity" between={[0.85, 1]} seconds={1.8} />
      </circle>
      <CrownSign at={[50, 25]} width={16} height={10} fill={rainbow} {...line(0.6)}>
        <Pulse of="opacity" between={[0.8, 1]} seconds={2} />
      </CrownSign>
    </g>
  );
}
