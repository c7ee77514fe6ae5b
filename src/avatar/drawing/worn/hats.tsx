import { Ear, Whiskers } from "../kit/animals";
import { CapBand, CapButton, CapSeams, CapShell, SideBrim } from "../kit/caps";
import { Glow, Rainbow, RAINBOW_OF_THREE, usePaint } from "../kit/definitions";
import { FINE, line, MAIN, soft } from "../kit/lines";
import { Pulse } from "../kit/motion";
import { CrownSign, Lettering, Mirrored } from "../kit/signs";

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

export function SudokuLegendBeanieLayer() {
  const paint = usePaint();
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
