/*
 * Shows the travel globe with a caption, or a short text when there are no entries. The 3D view
 * comes from a dynamic import and is mounted once its square has first been in view. The square
 * has its full size before that, so the text below doesn't move when the globe appears. Afterwards
 * the view stays mounted and is merely told whether it is visible, so it can rest.
 */
import { type RefObject, useEffect, useMemo, useRef, useState, useSyncExternalStore } from "react";
import { lateView } from "#/frame/lateView";
import { useLanguage } from "#/i18n/context";
import { fill, localeOf, pick } from "#/lib/text";
import { Spinner } from "#/ui/Spinner";
import { GlobeLoadFailure } from "./GlobeLoadFailure";
import { type GlobeEntry, globePoints } from "./globePoints";

const TEXTS = {
  de: {
    title: "Reiseglobus",
    empty: "Keine Standorte vorhanden",
    loading: "Lade 3D-Globus...",
    one: "{count} Standort weltweit bereist",
    many: "{count} Standorte weltweit bereist",
    hint: "🖱️ Klicken & ziehen zum Drehen • Scrollen zum Zoomen",
  },
  en: {
    title: "Travel globe",
    empty: "No places yet",
    loading: "Loading the 3D globe...",
    one: "{count} place visited around the world",
    many: "{count} places visited around the world",
    hint: "🖱️ Click & drag to turn • Scroll to zoom",
  },
  es: {
    title: "Globo de viajes",
    empty: "Aún no hay lugares",
    loading: "Cargando el globo en 3D...",
    one: "{count} lugar visitado en el mundo",
    many: "{count} lugares visitados en el mundo",
    hint: "🖱️ Haz clic y arrastra para girar • Desplázate para ampliar",
  },
  fr: {
    title: "Globe des voyages",
    empty: "Aucun lieu pour l'instant",
    loading: "Chargement du globe en 3D...",
    one: "{count} lieu visité dans le monde",
    many: "{count} lieux visités dans le monde",
    hint: "🖱️ Clique et glisse pour tourner • Défile pour zoomer",
  },
  it: {
    title: "Globo dei viaggi",
    empty: "Ancora nessun luogo",
    loading: "Caricamento del globo 3D...",
    one: "{count} luogo visitato nel mondo",
    many: "{count} luoghi visitati nel mondo",
    hint: "🖱️ Clicca e trascina per girare • Scorri per ingrandire",
  },
};

/**
 * Being dynamic, this import doesn't pull in globe.gl and the pictures of the earth when this
 * module itself loads.
 */
async function loadGlobeView() {
  try {
    return (await import("./GlobeView")).GlobeView;
  } catch (error) {
    console.error("❌ Failed to load the globe:", error);
    // Thrown on after logging, so that the promise is rejected; otherwise it would resolve to
    // undefined in place of a component.
    throw error;
  }
}

/**
 * Created once at module level. Inside TravelGlobe it would be a new component type on each
 * render, and React would tear the globe down and build it again. GlobeLoading is used here before
 * its place in the code, which works because function declarations are hoisted.
 */
const GlobeView = lateView(loadGlobeView, {
  waiting: <GlobeLoading />,
  failed: (retry) => <GlobeLoadFailure onRetry={retry} />,
});

interface TravelGlobeProps {
  /** Newest first */
  entries: readonly GlobeEntry[];
  onEntryClick: (id: string) => void;
}

/** Where somebody has written, all over the world. */
export function TravelGlobe({ entries, onEntryClick }: TravelGlobeProps) {
  const { lang } = useLanguage();
  const texts = pick(lang, TEXTS);
  const square = useRef<HTMLDivElement>(null);
  const { isInView, wasSeen } = useInView(square);
  const side = useSyncExternalStore(subscribeToSize, globeSide);
  // The memo matters to GlobeView, whose effects depend on the points: a new array on each render
  // would hand over the data again and restart the flight to the newest entry.
  const points = useMemo(() => globePoints(entries), [entries]);

  // Comes after the hooks, because React needs them to run in the same order on each render.
  if (entries.length === 0) {
    return <p className="card grid h-100 place-items-center p-5 text-text-secondary">{texts.empty}</p>;
  }
  // Formatted for display; the choice between singular and plural below uses the plain length.
  const count = entries.length.toLocaleString(localeOf(lang));
  return (
    <section aria-label={texts.title} className="flex flex-col items-center gap-2 text-center">
      <div ref={square} className="grid place-items-center" style={{ width: side, height: side }}>
        {wasSeen && (
          <GlobeView
            points={points}
            side={side}
            isInView={isInView}
            lang={lang}
            onEntryClick={onEntryClick}
          />
        )}
      </div>
      <p className="font-semibold">{fill(entries.length === 1 ? texts.one : texts.many, { count })}</p>
      <p className="text-small text-balance text-text-secondary">{texts.hint}</p>
    </section>
  );
}

function GlobeLoading() {
  const texts = pick(useLanguage().lang, TEXTS);
  return (
    <div role="status" className="grid justify-items-center gap-3 text-label text-text-secondary">
      <Spinner className="size-10 border-3 border-line border-t-accent" />
      {texts.loading}
    </div>
  );
}

/** Two fifths of the window, but on a phone large enough for a finger. */
function globeSide(): number {
  // Leaves 64 pixels free on narrow windows: a width of 320 gives 256, a width of 400 gives 280.
  const smallest = Math.min(280, innerWidth - 64);
  // Held between that minimum and 500: a width of 1000 gives 400, 1600 would give 640 and stops at
  // 500, and 400 would give 160 and is raised to 280.
  return Math.round(Math.min(500, Math.max(smallest, innerWidth * 0.4)));
}

/**
 * Stands outside the component because useSyncExternalStore subscribes anew when it is given a
 * different function. After a resize React compares the new side with the old one, so a change of
 * height alone causes no render.
 */
function subscribeToSize(listener: () => void): () => void {
  addEventListener("resize", listener);
  return () => removeEventListener("resize", listener);
}

function useInView(element: RefObject<Element | null>) {
  const [view, setView] = useState({ isInView: false, wasSeen: false });
  useEffect(() => {
    // The observer also reports once soon after observing starts, so a square that is already on
    // screen counts without any scrolling.
    const observer = new IntersectionObserver(([change]) => {
      const isInView = change?.isIntersecting === true;
      // Once true, wasSeen stays true: scrolling away clears isInView alone, so the globe pauses
      // but is not destroyed and loaded again.
      setView(({ wasSeen }) => ({ isInView, wasSeen: wasSeen || isInView }));
    });
    if (element.current) observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return view;
}
