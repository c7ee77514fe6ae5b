import { X } from "lucide-react";
import { AnimatePresence, motion, MotionConfig } from "motion/react";
import { createPortal } from "react-dom";
import { Button } from "#/ui/Button";
import { LAYERS } from "#/ui/layers";
import { QuillabyMark } from "../QuillabyMark";
import { useTour } from "./context";

const AWAY = { opacity: 0, y: 20, scale: 0.95 };

/** Offers the tour. It speaks German in every language. */
export function TourWelcomeCard() {
  const { showWelcome, startTour, dismissWelcome } = useTour();
  return createPortal(
    <MotionConfig reducedMotion="user">
      <AnimatePresence>
        {showWelcome && (
          <motion.section
            lang="de"
            aria-labelledby="tour-welcome-title"
            initial={AWAY}
            animate={{ opacity: 1, y: 0, scale: 1 }}
            exit={AWAY}
            transition={{ duration: 0.3, ease: "easeOut" }}
            style={{ zIndex: LAYERS.prompt }}
            className="card fixed right-6 bottom-6 w-96 max-w-[calc(100vw-3rem)] bg-bg-50 p-6 shadow-float"
          >
            <div className="flex items-center gap-4">
              <span className="grid size-14 shrink-0 place-items-center rounded-full bg-accent-muted">
                <QuillabyMark className="size-9" />
              </span>
              <div className="min-w-0 grow">
                <h2 id="tour-welcome-title">Willkommen bei Quillaby! 👋</h2>
                <p className="text-label text-text-secondary">Dein persönliches Journal</p>
              </div>
              <Button
                look="plain"
                shape="round"
                aria-label="Schließen"
                onClick={dismissWelcome}
                className="-mt-3 -mr-3 self-start"
              >
                <X className="size-5" />
              </Button>
            </div>
            <p className="mt-4 text-text-secondary">
              Möchtest du eine kurze Tour machen? Wir zeigen dir alle wichtigen Funktionen und wie du Quillaby
              optimal nutzen kannst.
            </p>
            <div className="mt-5 flex flex-wrap gap-3">
              <Button onClick={startTour} className="grow">
                Ja, Tour starten
              </Button>
              <Button look="quiet" onClick={dismissWelcome} className="grow">
                Nein, danke
              </Button>
            </div>
            <Button look="plain" onClick={dismissWelcome} className="mt-2 -mb-3 w-full text-small">
              Nicht mehr anzeigen
            </Button>
          </motion.section>
        )}
      </AnimatePresence>
    </MotionConfig>,
    document.body,
  );
}
