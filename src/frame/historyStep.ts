import type { Location, NavigateFunction, To } from "react-router";

/** What is noted in a step of the browser's history. It outlasts a reload. */
interface HistoryStep {
  /** The router's own name of the step, and its number. */
  key?: string;
  idx?: number | null;
  /** The new entry that was begun here. */
  begunId?: string;
  /** Finds how far the page was scrolled here. */
  placeId?: string;
}

export const historyStep = () => (history.state ?? {}) as HistoryStep;

export function noteInStep(notes: Pick<HistoryStep, "begunId" | "placeId">): void {
  // The router counts on from the number, and a step by a plain link has none.
  history.replaceState({ idx: null, ...history.state, ...notes }, "");
}

/** The browser is ahead of the views: the user may already be on the way to another page. */
export const isHere = ({ key }: Location): boolean => (historyStep().key ?? "default") === key;

/**
 * The open page stays and gets another address. False when the user has gone elsewhere. The router begins the step
 * anew, and whoever goes on before that is drawn finds the place on the way back all the same.
 */
export function replaceAddress(
  { location, navigate }: { location: Location; navigate: NavigateFunction },
  to: To,
): boolean {
  if (!isHere(location)) return false;
  const { placeId } = historyStep();
  void navigate(to, { replace: true });
  noteInStep({ placeId });
  return true;
}
