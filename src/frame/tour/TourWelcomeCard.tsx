/*
 * Shows a card in the bottom right corner that offers the tour, while the context asks for it and
 * nothing else needs the user's attention. Dialogs and achievement announcements push it aside at
 * once; it returns only after a quiet second. On the writing pages it is hidden as well, without
 * that delay. Hiding it for these reasons leaves showWelcome untouched, so the offer remains open
 * until the user accepts or declines it, and the tour's state then takes it away.
 */
import { X } from "lucide-react";
import { AnimatePresence, motion, MotionConfig } from "motion/react";
import { useEffect, useState } from "react";
import { createPortal } from "react-dom";
import { useLocation } from "react-router";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { Button } from "#/ui/Button";
import { LAYERS } from "#/ui/layers";
import { openModals } from "#/ui/useModalFocus";
import { QuillabyMark } from "../QuillabyMark";
import { turns } from "../turns/turns";
import { useTour } from "./context";

/**
 * Used for both the entrance and the exit: the card rises 20 px into place while growing from 95
 * %, and leaves the same way.
 */
const AWAY = { opacity: 0, y: 20, scale: 0.95 };

const TEXTS = {
  de: {
    title: "Willkommen bei Quillaby! 👋",
    subtitle: "Dein persönliches Journal",
    offer:
      "Möchtest du eine kurze Tour machen? Wir zeigen dir alle wichtigen Funktionen und wie du Quillaby optimal nutzen kannst.",
    start: "Ja, Tour starten",
    decline: "Nein, danke",
    never: "Nicht mehr anzeigen",
  },
  en: {
    title: "Welcome to Quillaby! 👋",
    subtitle: "Your personal journal",
    offer:
      "Would you like a short tour? We'll show you what matters and how to get the most out of Quillaby.",
    start: "Yes, start the tour",
    decline: "No, thanks",
    never: "Don't show again",
  },
  es: {
    title: "¡Te damos la bienvenida a Quillaby! 👋",
    subtitle: "Tu diario personal",
    offer: "¿Te apetece un tour rápido? Te enseñamos lo más importante y cómo sacarle partido a Quillaby.",
    start: "Sí, empezar el tour",
    decline: "No, gracias",
    never: "No volver a mostrar",
  },
  fr: {
    title: "Bienvenue dans Quillaby ! 👋",
    subtitle: "Ton journal personnel",
    offer: "Envie d'une petite visite ? On te montre l'essentiel et comment profiter au mieux de Quillaby.",
    start: "Oui, commencer la visite",
    decline: "Non, merci",
    never: "Ne plus afficher",
  },
  it: {
    title: "Ti diamo il benvenuto in Quillaby! 👋",
    subtitle: "Il tuo diario personale",
    offer: "Ti va un breve tour? Ti mostriamo le cose importanti e come sfruttare al meglio Quillaby.",
    start: "Sì, inizia il tour",
    decline: "No, grazie",
    never: "Non mostrare più",
  },
};

/** One question may follow another: between them the card stays away. */
const BACK_AFTER_MS = 1000;

/**
 * Tells whether the card has to stay away. It turns true at once and turns false only after
 * BACK_AFTER_MS without a dialog or an achievement, so the card doesn't flash up between two of
 * them.
 */
function useAside(): boolean {
  // The store counts the open modals, so closing one of two stacked dialogs still leaves this
  // true.
  const isDialogOpen = useStore(openModals).count > 0;
  // Achievements are announced in the same corner.
  const isInTheWay = useStore(turns).current === "achievement" || isDialogOpen;
  // Starts from the present situation: if nothing is in the way at mount, the card may show at
  // once, without the delay.
  const [isAside, setIsAside] = useState(isInTheWay);
  // Set while rendering, not in an effect: React then renders again before it touches the page, so
  // the card isn't painted beside a dialog that has just opened. The check for !isAside is what
  // stops this from looping.
  if (isInTheWay && !isAside) setIsAside(true);
  // Handles only the way back. If a dialog closes and an achievement follows after 400 ms, the
  // cleanup cancels the timer, and a full second is counted anew once the achievement has gone.
  useEffect(() => {
    // While something is in the way no timer may run, or the card would return underneath it.
    if (isInTheWay) return;
    const timer = setTimeout(() => setIsAside(false), BACK_AFTER_MS);
    // Also runs on unmount, so no timer is left to set state afterwards.
    return () => clearTimeout(timer);
  }, [isInTheWay]);
  return isAside;
}

/** Offers the tour, and steps aside for dialogs, achievements and whoever writes. */
export function TourWelcomeCard() {
  const { lang, t } = useLanguage();
  const texts = pick(lang, TEXTS);
  // Both operations set showWelcome to false, which is what removes the card after a click.
  // Starting leaves the completion open until the tour ends; dismissing stores it right away.
  const { showWelcome, startTour, dismissWelcome } = useTour();
  // Called on every render, even while the card isn't wanted, because hooks must not depend on a
  // condition. By the time the offer comes, it already knows what is in the way.
  const isAside = useAside();
  // Nobody writes around a card: it waits on the other pages.
  const isWriting = /^\/(?:journal|reflection)\b/.test(useLocation().pathname);
  // The portal and AnimatePresence stay mounted and only the section inside comes and goes;
  // otherwise the exit animation couldn't play. The path test matches /journal and /journal/abc
  // but not /journals, as the word has to end there. The close button, the refusal and "Don't show
  // again" all call dismissWelcome and so have the same lasting effect. The bottom offset grows
  // with --corner-taken, which keeps the card above whatever sets that variable, and is 0px when
  // nothing does.
  return createPortal(
    <MotionConfig reducedMotion="user">
      <AnimatePresence>
        {showWelcome && !isAside && !isWriting && (
          <motion.section
            aria-labelledby="tour-welcome-title"
            initial={AWAY}
            animate={{ opacity: 1, y: 0, scale: 1 }}
            exit={AWAY}
            transition={{ duration: 0.3, ease: "easeOut" }}
            style={{ zIndex: LAYERS.prompt }}
            className="card fixed right-6 bottom-[calc(1.5rem+var(--corner-taken,0px))] w-96 max-w-[calc(100vw-3rem)] bg-bg-50 p-6 shadow-float"
          >
            <div className="flex items-center gap-4">
              <span className="grid size-14 shrink-0 place-items-center rounded-full bg-accent-muted">
                <QuillabyMark className="size-9" />
              </span>
              <div className="min-w-0 grow">
                <h2 id="tour-welcome-title">{texts.title}</h2>
                <p className="text-label text-text-secondary">{texts.subtitle}</p>
              </div>
              <Button
                look="plain"
                shape="round"
                aria-label={t("general.close")}
                onClick={dismissWelcome}
                className="-mt-3 -mr-3 self-start"
              >
                <X className="size-5" />
              </Button>
            </div>
            <p className="mt-4 text-text-secondary">{texts.offer}</p>
            <div className="mt-5 flex flex-wrap gap-3">
              <Button onClick={startTour} className="grow">
                {texts.start}
              </Button>
              <Button look="quiet" onClick={dismissWelcome} className="grow">
                {texts.decline}
              </Button>
            </div>
            <Button look="plain" onClick={dismissWelcome} className="mt-2 -mb-3 w-full text-small">
              {texts.never}
            </Button>
          </motion.section>
        )}
      </AnimatePresence>
    </MotionConfig>,
    document.body,
  );
}
