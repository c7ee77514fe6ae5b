import { useMemo } from "react";
import { useLevel } from "#/achievements/level/context";
import { createEntryXP, type EntryXP } from "./entryXP";

/** Turns newly written entries into experience points. */
export function useEntryXP(): EntryXP {
  const { calculateEntryXP, addXP } = useLevel();
  return useMemo(() => createEntryXP({ calculateEntryXP, addXP }), [calculateEntryXP, addXP]);
}
