import { useEffect } from "react";
import { useStore } from "#/lib/store";
import { holdTurns, type Turn, turns, wishTurn } from "./turns";

/** True while it is this one's turn; `wants` says whether there is something to show. */
export function useTurn(turn: Turn, wants: boolean): boolean {
  const { current } = useStore(turns);
  useEffect(() => (wants ? wishTurn(turn) : undefined), [turn, wants]);
  return wants && current === turn;
}

/** Give `exceptions` from a constant: a new list would hold anew. */
export function useHeldTurns(reason: string, isHeld: boolean, exceptions?: readonly Turn[]): void {
  useEffect(() => (isHeld ? holdTurns(reason, exceptions) : undefined), [reason, isHeld, exceptions]);
}
