import { LineIcon } from "#/ui/icons";

/** A scroll with three lines of writing. */
export const QuestsIcon = ({ className }: { className?: string }) => (
  <LineIcon className={className}>
    <path d="M7 20h11a2.5 2.5 0 0 0 2.5-2.5V17h-11v.5a2.5 2.5 0 0 1-5 0V6A2.5 2.5 0 0 1 7 3.5h8.5A2.5 2.5 0 0 1 18 6v11" />
    <path d="M8.5 7.5h5.5M8.5 10.5h5.5M8.5 13.5h3.5" />
  </LineIcon>
);
