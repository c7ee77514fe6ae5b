/*
 * Four pieces of headgear put together from the shared cap parts, with colours and a few sizes
 * passed in. What is drawn first lies behind: a sideways brim goes before the shell, a front brim
 * after it.
 */
import { CapBand, CapButton, CapSeams, CapShell, FrontBrim, SideBrim } from "../kit/caps";
import { FINE, line, open, PART } from "../kit/lines";
import { Flower, Lettering } from "../kit/signs";

/**
 * The letter follows its white badge, and the brim then covers the front edge of the shell.
 */
export const CrimsonSnapbackLayer = () => (
  <g>
    <CapShell fill="#b91c1c" outline="#7f1d1d">
      <CapSeams color="#7f1d1d" middle={false} />
    </CapShell>
    <rect x={40} y={10} width={20} height={11} rx={2.5} fill="#fef2f2" {...line(FINE, "#7f1d1d")} />
    <Lettering at={[50, 19]} size={9} fill="#b91c1c">
      Q
    </Lettering>
    <FrontBrim fill="#7f1d1d" outline="#7f1d1d" />
    <CapButton fill="#b91c1c" outline="#7f1d1d" />
  </g>
);

/** Worn sideways. */
export const MintSnapbackLayer = () => (
  <g>
    <SideBrim side="left" fill="#0f766e" outline="#115e59" />
    <CapShell fill="#0d9488" outline="#115e59">
      <CapSeams color="#115e59" middle={false} />
    </CapShell>
    <CapBand fill="#0f766e" outline="#115e59" from={24} to={30} />
    <CapButton fill="#0d9488" outline="#115e59" />
    <Lettering at={[50, 21]} size={9} fill="#99f6e4">
      QB
    </Lettering>
  </g>
);

/**
 * Leaves out the seams and sets the flower right of the middle, at x 66.
 */
export const DaisyCapLayer = () => (
  <g>
    <CapShell fill="#f9a8d4" outline="#db2777" />
    <Flower at={[66, 13]} petals={8} petal={2.2} middle={2.4} color="white" />
    <FrontBrim fill="#f472b6" outline="#db2777" />
    <CapButton fill="#f472b6" outline="#db2777" />
  </g>
);

/**
 * The bobble reaches down to y 5.5 and the shell starts at 2, so the shell has to come later to
 * cover its lower part. The band runs from 22 to 30 and hides the shell's foot at 26; it also
 * starts one unit further out, at 16 instead of 17. The ribs are drawn last, on top of the band.
 */
export const SunsetBeanieLayer = () => (
  <g>
    <circle cx={50} cy={1} r={4.5} fill="#fbcfe8" {...line(PART, "#ec4899")} />
    <CapShell fill="#f97316" outline="#c2410c" top={2} foot={26} left={17}>
      <path d="M22.8 10Q50 4.6 77.2 10M19.2 18Q50 12 80.8 18" {...open(3.5, "#ec4899")} />
    </CapShell>
    <CapBand fill="#ea580c" outline="#c2410c" from={22} to={30} left={16} round={3.5} />
    <path
      d="M26 24V28M34 24V28M42 24V28M50 24V28M58 24V28M66 24V28M74 24V28"
      {...open(FINE, "#c2410c")}
      opacity={0.5}
    />
  </g>
);
