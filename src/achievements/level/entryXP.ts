import { useMemo } from "react";
import type { AddXPResult } from "#/bridge/contract/account";
import { countWords } from "#/journal/countWords";
import { type EntryXPType, type LevelValue, useLevel } from "./context";

export interface EntryXP {
  countWords: typeof countWords;
  /** Books the points of a new entry; an edited one earns none. Never fails. */
  trackEntryXP: (text: string, kind?: EntryXPType, isNew?: boolean) => Promise<AddXPResult | undefined>;
  trackQuillabyFieldsXP: (items: readonly string[]) => Promise<AddXPResult | undefined>;
}

export function createEntryXP({
  calculateEntryXP,
  addXP,
}: Pick<LevelValue, "calculateEntryXP" | "addXP">): EntryXP {
  const trackEntryXP: EntryXP["trackEntryXP"] = async (text, kind = "normal", isNew = true) => {
    if (!isNew) return undefined;
    try {
      const words = countWords(text);
      return await addXP(calculateEntryXP(words, kind), words);
    } catch (error) {
      console.error("Failed to track XP:", error);
      return undefined;
    }
  };
  return {
    countWords,
    trackEntryXP,
    trackQuillabyFieldsXP: (items) => trackEntryXP(items.join(" "), "quillaby"),
  };
}

/** Turns newly written entries into experience points. */
export function useEntryXP(): EntryXP {
  const { calculateEntryXP, addXP } = useLevel();
  return useMemo(() => createEntryXP({ calculateEntryXP, addXP }), [calculateEntryXP, addXP]);
}
