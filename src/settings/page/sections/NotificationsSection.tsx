import { ChevronRight } from "lucide-react";
import { isPhone } from "#/lib/isPhone";
import { Button } from "#/ui/Button";
import { NotificationSettingsPanel } from "../../notifications/NotificationSettingsPanel";
import { notificationsCategoryDescription } from "../../notifications/notificationTexts";
import { useSettingsPage } from "../context";

/** The list only leads to the switches: they have a window of their own. */
export function NotificationsSection({ inWindow }: { inWindow?: boolean }) {
  const { lang, pageTexts, openCategory } = useSettingsPage();
  if (inWindow) return <NotificationSettingsPanel />;
  return (
    <>
      <p className="mb-4 text-label text-text-secondary">
        {notificationsCategoryDescription(lang, isPhone())}
      </p>
      <Button look="quiet" className="w-full justify-between" onClick={() => openCategory("notifications")}>
        {pageTexts.configureNotifications}
        <ChevronRight aria-hidden="true" className="size-5" />
      </Button>
    </>
  );
}
