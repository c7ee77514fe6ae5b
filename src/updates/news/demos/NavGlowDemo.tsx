import { House, Newspaper, SquarePen, Trophy } from "lucide-react";
import { useEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";

const EVERY_MS = 3000;
const GLOW_MS = 800;
const SECOND_AFTER_MS = 400;

/** True for a moment now and again after a delay, then every three seconds. */
function useRepeatedGlow(delay: number): boolean {
  const [isGlowing, setGlowing] = useState(false);
  useEffect(() => {
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const glow = () => {
      timers.add(setTimeout(() => setGlowing(true), delay));
      timers.add(setTimeout(() => setGlowing(false), delay + GLOW_MS));
    };
    glow();
    const cycle = setInterval(glow, EVERY_MS);
    return () => {
      clearInterval(cycle);
      timers.forEach(clearTimeout);
    };
  }, [delay]);
  return isGlowing;
}

/** A piece of the navigation that lights up as if somebody pressed it. */
export function NavGlowDemo() {
  const { t } = useLanguage();
  const isFirstGlowing = useRepeatedGlow(0);
  const isLastGlowing = useRepeatedGlow(SECOND_AFTER_MS);
  const glow = (isGlowing: boolean) => classNames("nav-btn-click-glow", isGlowing && "animating");
  const quiet = "grid size-11 place-items-center rounded-control bg-field text-text-secondary";
  return (
    <div aria-hidden="true" className="flex justify-center gap-2">
      <span className={classNames(quiet, glow(isFirstGlowing))}>
        <House className="size-5" />
      </span>
      <span className={quiet}>
        <SquarePen className="size-5" />
      </span>
      <span className={quiet}>
        <Newspaper className="size-5" />
      </span>
      <span
        className={classNames(
          "flex h-11 items-center gap-2 rounded-control bg-accent px-3 text-label font-semibold text-on-accent",
          glow(isLastGlowing),
        )}
      >
        <Trophy className="size-5" />
        {t("sidebar.achievements")}
      </span>
    </div>
  );
}
