import { expect, test, vi } from "vitest";
import type { JournalEntry } from "#/journal/entry";
import { createDesktopHost } from "../../../tests/desktop-host/host";
import { remindOfEvening } from "./eveningReminder";

const gratitude = (data: object) => JSON.stringify({ __mode: "quillaby", data });
const at = (daysAgo: number, content: string) =>
  ({ createdAt: new Date(Date.now() - daysAgo * 86_400_000).toISOString(), content }) as JournalEntry;

test.each([
  ["all three fields are blank", [at(0, gratitude({ goodDeed: " ", gratitude: ["snow"] }))], 1],
  ["one is written", [at(0, gratitude({ highlight: "The lamps went on" }))], 0],
  ["today's entry is free text", [at(0, "<p>Snow</p>"), at(1, gratitude({}))], 0],
  ["there is no entry of today", [at(2, gratitude({}))], 0],
])("when %s", async (_, entries, reminders) => {
  const { api } = createDesktopHost();
  const showEvent = vi.fn(async () => true);
  Object.assign(api, {
    db: { getAllEntries: async () => entries },
    desktopNotifications: { showEvent },
  });
  Object.assign(globalThis, { api });
  await remindOfEvening();
  expect(showEvent.mock.calls).toEqual(reminders ? [["evening_reminder"]] : []);
});
