import { RefreshCw, X } from "lucide-react";
import { AnimatePresence, motion } from "motion/react";
import { useState } from "react";
import { letWritingPageSave } from "#/frame/letPageSave";
import { useLanguage } from "#/i18n/context";
import { useWindowEvent } from "#/lib/events";
import { isPhone } from "#/lib/isPhone";
import { applyPendingOtaBundle } from "#/platform/otaUpdater";
import { Button } from "#/ui/Button";

const away = { opacity: 0, y: -100, scale: 0.8 };

/** Newer pages have arrived on the phone: offers to switch to them now instead of at the next start. */
export function OtaUpdateBanner() {
  const { t } = useLanguage();
  const [isShown, setShown] = useState(false);
  useWindowEvent("quillaby:ota-update-ready", () => setShown(isPhone()));

  const restart = async () => {
    setShown(false);
    await letWritingPageSave();
    applyPendingOtaBundle();
  };

  return (
    <AnimatePresence>
      {isShown && (
        <div className="pointer-events-none fixed inset-x-0 top-[calc(env(safe-area-inset-top)+72px)] z-55 flex justify-center">
          <motion.div
            role="status"
            initial={away}
            animate={{ opacity: 1, y: 0, scale: 1 }}
            exit={away}
            transition={{ duration: 0.5, ease: "easeOut" }}
            className="pointer-events-auto flex max-w-[90vw] min-w-70 items-center gap-3 rounded-card border border-accent bg-bg-50 py-2 pr-1 pl-3 shadow-float"
          >
            <span className="grid size-9 shrink-0 place-items-center rounded-full bg-accent text-on-accent">
              <RefreshCw className="size-4.5" aria-hidden="true" />
            </span>
            <div className="min-w-0 grow">
              <p className="truncate text-label font-semibold">{t("otaUpdate.title")}</p>
              <p className="truncate text-small text-text-secondary">{t("otaUpdate.body")}</p>
            </div>
            <Button onClick={() => void restart()} className="rounded-full px-4 text-label">
              {t("otaUpdate.cta")}
            </Button>
            <Button
              look="plain"
              shape="round"
              aria-label={t("general.close")}
              onClick={() => setShown(false)}
            >
              <X className="size-4.5" aria-hidden="true" />
            </Button>
          </motion.div>
        </div>
      )}
    </AnimatePresence>
  );
}
