import { Ear, Whiskers } from "../kit/animals";
import { CapBand, CapShell } from "../kit/caps";
import { Mirrored } from "../kit/signs";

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
