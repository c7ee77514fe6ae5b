import type { ReactNode } from "react";
import { LineIcon } from "#/ui/icons";

const Lines = ({ children }: { children: ReactNode }) => <LineIcon className="size-4">{children}</LineIcon>;

/** One picture for each slash command. */
export const EDITOR_BLOCK_ICONS = {
  image: (
    <Lines>
      <rect x="3" y="4" width="18" height="16" rx="2" />
      <circle cx="8.5" cy="9" r="1.5" />
      <path d="m4 18 5-5 4 4 3-3 4 4" />
    </Lines>
  ),
  audio: (
    <Lines>
      <rect x="9" y="2.5" width="6" height="12" rx="3" />
      <path d="M5.5 11.5a6.5 6.5 0 0 0 13 0M12 18v3.5M8.5 21.5h7" />
    </Lines>
  ),
  help: (
    <Lines>
      <circle cx="12" cy="12" r="9.5" />
      <path d="M9.3 9.2a2.8 2.8 0 1 1 4 2.6c-.9.4-1.3 1-1.3 2M12 17v.01" />
    </Lines>
  ),
  heading1: <span className="text-body font-extrabold">A</span>,
  heading2: <span className="text-small font-bold">A</span>,
  heading3: <span className="text-tiny font-bold">A</span>,
  text: (
    <Lines>
      <path d="M4 6h16M4 12h16M4 18h9" />
    </Lines>
  ),
  quote: (
    <svg viewBox="0 0 24 24" fill="currentColor" aria-hidden="true" className="size-4">
      <path d="M10 6v7c0 3-1.7 4.8-5 5v-2.3c1.5-.2 2.3-1 2.3-2.7H4V6zM20 6v7c0 3-1.7 4.8-5 5v-2.3c1.5-.2 2.3-1 2.3-2.7H14V6z" />
    </svg>
  ),
  list: (
    <Lines>
      <path d="M9 6h11M9 12h11M9 18h11M4.5 6v.01M4.5 12v.01M4.5 18v.01" />
    </Lines>
  ),
  divider: (
    <Lines>
      <path d="M4 12h16" />
    </Lines>
  ),
};
