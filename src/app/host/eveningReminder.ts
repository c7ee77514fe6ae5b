import { api } from "#/bridge/api";
import { parseEntryContent } from "#/journal/entryContent";
import { localDayKey } from "#/lib/dates";

/** The fields of a gratitude entry that are written in the evening. */
const EVENING_FIELDS = ["goodDeed", "learned", "highlight"] as const;

/** Reminds of today's gratitude entry when its evening fields are all still empty. */
export async function remindOfEvening(): Promise<void> {
  try {
    const today = localDayKey(new Date());
    const entries = await api().db.getAllEntries();
    const entry = entries?.find(({ createdAt }) => localDayKey(new Date(createdAt)) === today);
    if (!entry) return;
    // Some hosts hand the structured forms over already parsed.
    const stored: unknown = entry.content;
    const content = parseEntryContent(typeof stored === "string" ? stored : JSON.stringify(stored));
    if (content.form !== "quillaby") return;
    if (EVENING_FIELDS.every((field) => !content.data[field].trim()))
      await api().desktopNotifications.showEvent("evening_reminder");
  } catch (error) {
    console.error("[AppRoutes] Error checking evening fields:", error);
  }
}
