import { api } from "#/bridge/api";
import { TOUR_COMPLETED_KEY } from "#/frame/tour/gate";
import { messageOr } from "#/lib/errorMessage";
import { removeStored } from "#/lib/storage";
import { fill } from "#/lib/text";
import { resetICloudSyncData } from "#/sync/icloud/icloudSync";
import type { DebugTexts } from "./debugTexts";

interface Action {
  question?: string;
  /** Answers what is to be told, if anything. */
  work: () => Promise<string | undefined> | string | undefined;
  /** Begins the line in the log when the work fails. */
  log: string;
  failed: string | ((error: unknown) => string);
}

/** The developers' options ask and tell in the web view's plain boxes. */
export async function act({ question, work, log, failed }: Action): Promise<void> {
  if (question && !window.confirm(question)) return;
  try {
    const done = await work();
    if (done) window.alert(done);
  } catch (error) {
    console.error(log, error);
    window.alert(typeof failed === "string" ? failed : failed(error));
  }
}

export const handleResetICloudSync = (texts: DebugTexts) =>
  act({
    question: texts.syncQuestion,
    work: async () => {
      const answer = await resetICloudSyncData();
      return answer.success
        ? fill(texts.syncDone, { deleted: answer.deleted ?? 0 })
        : `❌ ${answer.error || "Reset failed"}`;
    },
    log: "Sync reset failed:",
    failed: (error) => `❌ ${messageOr(error, "Reset failed")}`,
  });

export const handleResetLevel = (texts: DebugTexts, refreshLevel: () => Promise<void>) =>
  act({
    question: texts.levelQuestion,
    work: async () => {
      const answer = await api().level.reset();
      if (!answer.success) throw new Error(answer.error);
      await refreshLevel();
      return texts.levelDone;
    },
    log: "Level reset failed:",
    failed: texts.resetFailed,
  });

const countedOr = (
  answer: { success: boolean; count?: number; error?: string },
  done: string,
  { error }: DebugTexts,
) => (answer.success ? fill(done, { count: answer.count ?? 0 }) : fill(error, { error: answer.error ?? "" }));

export const handlePopulateTestEntries = (texts: DebugTexts) =>
  act({
    question: texts.populateQuestion,
    work: async () => countedOr(await api().db.populateTestEntries(), texts.populateDone, texts),
    log: "Populate test entries failed:",
    failed: texts.populateFailed,
  });

export const handleDeleteTestEntries = (texts: DebugTexts) =>
  act({
    question: texts.deleteQuestion,
    work: async () => countedOr(await api().db.deleteTestEntries(), texts.deleteDone, texts),
    log: "Delete test entries failed:",
    failed: texts.deleteFailed,
  });

export function handleResetTour(texts: DebugTexts): void {
  removeStored(TOUR_COMPLETED_KEY);
  window.alert(texts.tourDone);
}

/** Only a desktop host has a database of its own; a phone has nothing to tell. */
export const handleShowDatabaseInfo = () =>
  act({
    work: async () => {
      const { entries, safeNotes, dbSize } = (await api().database.getStats()) ?? {};
      if (dbSize === undefined) return undefined;
      const size = (dbSize / 1024 / 1024).toFixed(2);
      return [
        "DB Info:",
        `- Einträge: ${entries}`,
        `- Safe Notizen: ${safeNotes}`,
        `- Größe: ${size} MB`,
      ].join("\n");
    },
    log: "DB stats failed:",
    failed: "Fehler beim Abrufen der DB-Statistiken",
  });

export const handleCleanupSafe = (texts: DebugTexts) =>
  act({
    question: texts.cleanupQuestion,
    work: async () => {
      const answer = await api().database.cleanupSafe();
      return answer && fill(texts.cleanupDone, { deleted: answer.deleted });
    },
    log: "Safe cleanup failed:",
    failed: "Fehler beim Bereinigen",
  });

export const handleVacuumDatabase = (texts: DebugTexts) =>
  act({
    question: texts.vacuumQuestion,
    work: async () => {
      await api().database.vacuum();
      return texts.vacuumDone;
    },
    log: "Vacuum failed:",
    failed: "Fehler beim Optimieren",
  });

export function handleResetReflectionPrompt(texts: DebugTexts): void {
  removeStored("quillaby_seen_first_reflection_prompt");
  removeStored("quillaby_reflection_dismiss_count");
  sessionStorage.removeItem("quillaby_reflection_dismissed_session");
  window.alert(texts.promptDone);
}
