/** How much a board of fixed size shrinks to fit the window's width. It never grows. */
export function getBoardScale(boardWidth: number, margin = 48): number {
  if (typeof window === "undefined") return 1;
  return Math.max(0, Math.min(1, (window.innerWidth - margin) / boardWidth));
}
