import { useEffect, useState } from "react";
import { useStore } from "#/lib/store";
import { holdTurns, type Turn, TURNS, turns, wishTurn } from "./turns";

/** They have the same corner of the page, and may stand there for long. */
const IN_THE_CORNER: readonly Turn[] = ["reward", "tour", "teaser"];
const OUTSIDE_THE_CORNER = TURNS.filter((turn) => !IN_THE_CORNER.includes(turn));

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

/** It waits for its turn to come up, and then stands in the corner without keeping others back. */
export function useCornerTurn(turn: Turn, wants: boolean): boolean {
  const [hasBegun, setBegun] = useState(false);
  const isTurn = useTurn(turn, wants && !hasBegun);
  useEffect(() => {
    if (isTurn) setBegun(true);
  }, [isTurn]);
  const isShown = wants && hasBegun;
  useHeldTurns("corner", isShown, OUTSIDE_THE_CORNER);
  return isShown;
}
