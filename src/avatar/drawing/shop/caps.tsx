import { CapButton, CapShell, FrontBrim } from "../kit/caps";
import { Flower } from "../kit/signs";

export const DaisyCapLayer = () => (
  <g>
    <CapShell fill="#f9a8d4" outline="#db2777" />
    <Flower at={[66, 13]} petals={8} petal={2.2} middle={2.4} color="white" />
    <FrontBrim fill="#f472b6" outline="#db2777" />
    <CapButton fill="#f472b6" outline="#db2777" />
  </g>
);
