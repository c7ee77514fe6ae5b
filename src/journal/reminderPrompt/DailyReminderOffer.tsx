import { useEffect } from "react";
import { api } from "#/bridge/api";
import { useOptionalTour } from "#/frame/tour/context";
import { noteFlag, readFlag } from "#/lib/storage";
import { useJournalPage } from "../page/context";
import { type DailyReminderAnswer, DailyReminderPrompt } from "./DailyReminderPrompt";

/** Local storage: the prompt was answered or closed on this device. */
const ASKED_KEY = "quillaby_daily_reminder_asked";
const WAIT_MS = 500;

async function saveReminder(answer: DailyReminderAnswer): Promise<void> {
  try {
    await api().desktopNotifications.updateSettings({
      enabled: answer.enabled,
      dailyReminderEnabled: answer.enabled,
      dailyReminderTime: answer.time,
      eventNotificationsEnabled: true,
    });
  } catch (error) {
    console.error("[JournalPage] Failed to save daily reminder settings:", error);
  }
}

/** Offers a daily reminder, once, to somebody who begins a new entry; never over another question or the tour. */
export function DailyReminderOffer() {
  const page = useJournalPage();
  const { show, dailyReminderPromptOpen, hasUnsavedChanges } = page;
  const isNewEntry = page.settingsLoaded && page.loadState === "ready" && page.entryId === undefined;
  const isAsking = page.firstReflectionPromptOpen || page.homeLocationPromptOpen || page.autoTitleDialogOpen;
  const isOnTour = useOptionalTour()?.isActive === true;
  const canAsk = isNewEntry && !isAsking && !isOnTour && !dailyReminderPromptOpen;
  useEffect(() => {
    if (!canAsk || readFlag(ASKED_KEY)) return;
    const timer = setTimeout(() => {
      // Somebody who writes already is asked another evening.
      if (!hasUnsavedChanges()) show({ dailyReminderPromptOpen: true });
    }, WAIT_MS);
    return () => clearTimeout(timer);
  }, [canAsk, show, hasUnsavedChanges]);

  const close = () => {
    show({ dailyReminderPromptOpen: false });
    noteFlag(ASKED_KEY);
  };
  return (
    <DailyReminderPrompt
      isOpen={dailyReminderPromptOpen}
      onClose={close}
      onComplete={(answer) => {
        close();
        void saveReminder(answer);
      }}
    />
  );
}
