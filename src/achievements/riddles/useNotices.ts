import { useEffect } from "react";
import { useNotifications } from "#/account/notifications/context";
import { useLanguage } from "#/i18n/context";
import { onNamedEvent } from "#/lib/events";
import { noteFlag, readFlag } from "#/lib/storage";
import { pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import { RIDDLE_NOTICE } from "./texts";
import { UNLOCK_NOTICES } from "./unlockNotices";

const REWARD_TOLD = "quillaby_riddle_notification_added";

/** Tells by the bell, once on each device, what special achievements have brought. */
export function useUnlockNotices(): void {
  const { lang } = useLanguage();
  const { addNotification } = useNotifications();
  const latest = useLatest({ lang, addNotification });
  useEffect(() => {
    const stops = UNLOCK_NOTICES.map(({ id, texts, isWorn }) =>
      onNamedEvent(`${id}:unlocked`, () => {
        if (readFlag(`quillaby_${id}_notification_sent`)) return;
        const [title, message] = pick(latest.current.lang, texts);
        const action = isWorn && { action: { route: "/profile", event: "open_avatar_tab" } };
        latest.current.addNotification({ type: "achievement", title, message, ...action });
        noteFlag(`quillaby_${id}_notification_sent`);
      }),
    );
    return () => stops.forEach((stop) => stop());
  }, [latest]);
}

/** The same for the riddles' reward, once its toast has been seen. */
export function useRewardNotice(isSeen: boolean, isPerfect: boolean): void {
  const { lang } = useLanguage();
  const { addNotification } = useNotifications();
  const latest = useLatest({ lang, addNotification, isPerfect });
  useEffect(() => {
    if (!isSeen || readFlag(REWARD_TOLD)) return;
    const { title, perfect, hinted, label } = pick(latest.current.lang, RIDDLE_NOTICE);
    latest.current.addNotification({
      type: "riddle_complete",
      title,
      message: latest.current.isPerfect ? perfect : hinted,
      action: { label, route: "/profile", event: "openAvatarAccessories" },
    });
    noteFlag(REWARD_TOLD);
  }, [isSeen, latest]);
}
