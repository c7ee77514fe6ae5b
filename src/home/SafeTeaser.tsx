import { LockKeyhole } from "lucide-react";
import { useEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { onWindowEvent } from "#/lib/events";
import { classNames } from "#/ui/classNames";
import { openSafe } from "../frame/openSafe";
import { useRotation } from "./useRotation";
import "./home.css";

const READY_MS = 5000;
const READY_AFTER_GREETING_MS = 2000;

/** Leaves the user a moment with the page first; where there is a greeting, counted from its end. */
export function useTeaserReady(): boolean {
  const [isReady, setIsReady] = useState(false);
  useEffect(() => {
    const beReady = () => setIsReady(true);
    let timer = setTimeout(beReady, READY_MS);
    const stopListening = onWindowEvent("splash:completed", () => {
      clearTimeout(timer);
      timer = setTimeout(beReady, READY_AFTER_GREETING_MS);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, []);
  return isReady;
}

/** A small way into the Safe, at the edge of the page. */
export function SafeTeaser({ isShown }: { isShown: boolean }) {
  const { t } = useLanguage();
  const list = t("sidebar.safeHints");
  const hints = list === "" ? [t("sidebar.safeHint")] : list;
  const { index, isVisible } = useRotation(hints.length, 30_000);
  return (
    <button
      type="button"
      inert={!isShown}
      onClick={() => void openSafe()}
      className={classNames(
        // On short phones it would lie over the page's cards: there it stands in their row.
        "safe-teaser shrink-0 max-md:[@media(max-height:900px)]:static fixed right-4 bottom-[calc(76px+env(safe-area-inset-bottom))] z-30 flex flex-col items-center gap-1.5 rounded-[16px] border-2 border-line bg-bg-50 p-2.5 shadow-float md:right-6 md:bottom-[calc(1.5rem+var(--corner-taken,0px))]",
        isShown ? "delay-1500" : "scale-90 opacity-0",
      )}
    >
      <span className="grid size-9 place-items-center rounded-full bg-amber-500/15 text-warm in-data-[theme=light]:text-amber-700">
        <LockKeyhole className="size-5" />
      </span>
      <span
        className={classNames(
          "max-w-25 text-tiny text-balance break-words text-text-secondary transition duration-300",
          !isVisible && "opacity-0 blur-xs",
        )}
      >
        {hints[index % hints.length]}
      </span>
    </button>
  );
}
