import type { ReactNode } from "react";

/** Lies over a board: a pause, an end, a win. The board's box is `relative`. */
export const GameNotice = ({ children }: { children: ReactNode }) => (
  <div
    role="status"
    className="absolute inset-0 z-10 flex animate-fade flex-col items-center justify-center gap-3 overflow-hidden rounded-[inherit] bg-black/80 p-4 text-center text-balance text-white"
  >
    {children}
  </div>
);
