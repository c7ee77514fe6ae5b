import type { WrittenEntry } from "#/journal/entries/entriesList";
import { parseEntryContent } from "#/journal/entryContent";
import { sendWindowEvent } from "#/lib/events";
import { requestBackend } from "#/platform/backend";
import { readUserSession } from "./session";

/** Tells the account's quests and rewards of a new entry. Nobody waits for it, and nothing fails with it. */
export function reportNewEntry({ entry, isNew }: WrittenEntry): void {
  const token = isNew && readUserSession()?.token;
  if (!token) return;
  const report = (
    path: string,
    body: Record<string, string>,
    news: "quests:counted" | "quillets-balance-update",
  ) =>
    void requestBackend<{ success?: boolean; amountEarned?: number }>("POST", path, { body, token }).then(
      (answer) => {
        if (!answer.ok) return;
        console.info("New entry reported:", path, answer.body?.amountEarned ?? "");
        // The home page may have asked before.
        sendWindowEvent(news);
      },
      (error: unknown) => console.error("Quest/reward tracking error:", error),
    );
  report("/quests/track", { actionType: "entry" }, "quests:counted");
  const claim = (rewardId: string) =>
    report("/shop/claim-reward", { rewardType: "entry", rewardId }, "quillets-balance-update");
  claim("daily_entry");
  if (parseEntryContent(entry.content).form === "quillaby") claim("quillaby_entry");
}
