import { NotificationBell } from "#/account/notifications/NotificationBell";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { TRY_TEXTS } from "./demoTexts";

/** The home page's own bell, with everything that hangs below it. */
export function NotificationBellDemo() {
  const texts = pick(useLanguage().lang, TRY_TEXTS);
  return (
    <div className="flex flex-col items-center gap-2">
      {/* On small phones the list is no wider than the notes. */}
      <div className="relative flex w-full items-center justify-center gap-3 [&_section]:max-w-full">
        <span className="font-semibold">{texts.tryIt}</span>
        <NotificationBell />
      </div>
      <p className="text-center text-small text-text-secondary">{texts.bellHint}</p>
    </div>
  );
}
