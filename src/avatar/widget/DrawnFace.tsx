import { useMemo } from "react";
import { useEntries } from "#/journal/entries/context";
import { LateAvatar } from "./LateAvatar";
import { newestEntryMood } from "./newestEntryMood";

/** The drawn avatar on a small disc, which clips it. */
export function DrawnFace() {
  const { entries } = useEntries();
  const mood = useMemo(() => newestEntryMood(entries), [entries]);
  return <LateAvatar moodOverride={mood} />;
}
