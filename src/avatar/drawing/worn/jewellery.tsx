import { line, PART } from "../kit/lines";
import { Mirrored } from "../kit/signs";

export const EarringsLayer = () => (
  <g fill="#ffd700" {...line(PART)}>
    <circle cx={20} cy={48} r={2.5} />
    <circle cx={80} cy={48} r={2.5} />
  </g>
);

/** A hair bow, in the colour of the hair. */
export const BowLayer = ({ color }: { color: string }) => (
  <g fill={color} {...line(PART)}>
    <Mirrored>
      <path d="M49 18Q43 11.5 33 13.5Q28.5 18 33 22.5Q43 24.5 49 18Z" />
    </Mirrored>
    <circle cx={50} cy={18} r={3} />
  </g>
);
