import { useEffect } from "react";
import { entriesList, type WrittenEntry } from "#/journal/entries/entriesList";
import { parseEntryContent } from "#/journal/entryContent";
import { calendarDaysBetween } from "#/lib/dates";
import { type EntryXP, useEntryXP } from "./entryXP";

/** Entries earn points when they are new, and of today or yesterday; a reflection whatever its period. */
export function bookEntryPoints(xp: EntryXP, { entry, isNew }: WrittenEntry): void {
  const content = parseEntryContent(entry.content);
  if (content.form === "weekly" || content.form === "monthly") {
    void xp.trackEntryXP(entry.content, `${content.form}Reflection`, isNew);
  } else if (isNew && calendarDaysBetween(new Date(entry.createdAt), new Date()) <= 1) {
    void (content.form === "quillaby"
      ? xp.trackQuillabyFieldsXP(content.data.gratitude.filter((item) => item.trim()))
      : xp.trackEntryXP(entry.content));
  }
}

/** Listens for what is written in the journal and books its points. */
export function EntryPoints() {
  const xp = useEntryXP();
  useEffect(() => entriesList.hearWritten("points", (written) => bookEntryPoints(xp, written)), [xp]);
  return null;
}
