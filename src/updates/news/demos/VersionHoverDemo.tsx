import { useEffect, useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { CreditLine } from "#/security/lockScreen/CreditLine";
import { SWITCH_TEXTS } from "./demoTexts";

const FIRST_MS = 1000;
const EVERY_MS = 4000;
const FLASH_MS = 2000;

/** The lock screen's last line, which shows by itself now and then what a pointer would bring up. */
export function VersionHoverDemo() {
  const texts = pick(useLanguage().lang, SWITCH_TEXTS);
  const [isFlashing, setFlashing] = useState(false);
  useEffect(() => {
    let end: ReturnType<typeof setTimeout> | undefined;
    const flash = () => {
      setFlashing(true);
      clearTimeout(end);
      end = setTimeout(() => setFlashing(false), FLASH_MS);
    };
    const first = setTimeout(flash, FIRST_MS);
    const others = setInterval(flash, EVERY_MS);
    return () => {
      clearTimeout(first);
      clearTimeout(end);
      clearInterval(others);
    };
  }, []);
  return (
    <div className="flex flex-wrap items-center justify-center gap-x-4 gap-y-1">
      <CreditLine version="0.4.8-beta.6" isTurned={isFlashing} />
      <span className="text-small text-text-secondary">{texts.hover}</span>
    </div>
  );
}
