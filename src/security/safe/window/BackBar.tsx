import { ArrowLeft } from "lucide-react";
import { useLanguage } from "#/i18n/context";
import { useSafeWindow } from "./context";

/** On a narrow window the note has taken the list's place. */
export function BackBar() {
  const { t } = useLanguage();
  const { notes } = useSafeWindow();
  return (
    <button
      type="button"
      onClick={() => void notes.closeNote()}
      className="sticky top-0 z-10 flex min-h-13 w-full items-center gap-2 border-b border-line bg-bg-900 px-4 pt-[env(safe-area-inset-top)] font-semibold md:hidden"
    >
      <ArrowLeft aria-hidden="true" className="size-5" />
      {t("safe.title") || "Safe"}
    </button>
  );
}
