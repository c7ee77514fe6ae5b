import { ArrowLeft } from "lucide-react";
import { useEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { isBackKey } from "#/lib/backKey";
import { isModalOpen } from "#/ui/useModalFocus";
import { useSafeWindow } from "./context";

/** On a narrow window the note has taken the list's place. The phone's Back does what the bar does. */
export function BackBar() {
  const { t } = useLanguage();
  const { notes } = useSafeWindow();
  const bar = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    const goBack = (event: KeyboardEvent) => {
      if (!isBackKey(event) || isModalOpen() || !bar.current?.checkVisibility()) return;
      event.preventDefault();
      void notes.closeNote();
    };
    document.addEventListener("keydown", goBack);
    return () => document.removeEventListener("keydown", goBack);
  }, [notes]);
  return (
    <button
      ref={bar}
      type="button"
      onClick={() => void notes.closeNote()}
      className="sticky top-0 z-10 flex min-h-13 w-full items-center gap-2 border-b border-line bg-bg-900 px-4 pt-[env(safe-area-inset-top)] font-semibold md:hidden"
    >
      <ArrowLeft aria-hidden="true" className="size-5" />
      {t("safe.title") || "Safe"}
    </button>
  );
}
