import "./globe.css";
import Globe, { type GlobeInstance } from "globe.gl";
import { useEffect, useRef, useState } from "react";
import { useLatest } from "#/lib/useLatest";
import { sanitizeImageUrl } from "../../picker/sanitizeImageUrl";
import earthSurface from "./earth-dark.jpg";
import earthRelief from "./earth-topology.png";
import { GlobePictureMarker, pointCard } from "./globeCards";
import type { GlobePoint } from "./globePoints";

const FLIGHT_AFTER_MS = 1000;
const FLIGHT_MS = 2000;

const BRIGHTNESS = 4;

/** What the globe is covered with, as far as it is changed here. */
interface Surface {
  color: { setScalar: (light: number) => Surface["color"] };
}

export interface GlobeViewProps {
  points: readonly GlobePoint[];
  /** Pixels */
  side: number;
  /** Out of view it rests. */
  isInView: boolean;
  lang: string;
  onEntryClick: (id: string) => void;
}

/** The globe itself. Where there are no 3D graphics it throws while it is made. */
export function GlobeView({ points, side, isInView, lang, onEntryClick }: GlobeViewProps) {
  const frame = useRef<HTMLDivElement>(null);
  const latest = useLatest({ lang, onEntryClick });
  const [globe, setGlobe] = useState<GlobeInstance>();
  const [isReady, setReady] = useState(false);

  useEffect(() => {
    const container = frame.current;
    if (!container) return;
    const made = new Globe(container, { animateIn: false });
    const setCursor = (cursor: string) => (made.renderer().domElement.style.cursor = cursor);
    const surface = made.globeMaterial() as Surface;
    const { color } = surface;
    const open = (point: object) => latest.current.onEntryClick((point as GlobePoint).entry.id);
    made
      .backgroundColor("rgba(0, 0, 0, 0)")
      .globeImageUrl(earthSurface)
      .bumpImageUrl(earthRelief)
      .atmosphereColor("#3b82f6")
      .atmosphereAltitude(0.25)
      .pointAltitude(0.01)
      .pointRadius(0.8)
      .pointColor("color")
      .pointLabel((point) => pointCard((point as GlobePoint).entry, latest.current.lang))
      .onPointClick(open)
      .onPointHover((point) => setCursor(point ? "pointer" : "grab"))
      .htmlAltitude(0.02)
      .htmlElement((point) =>
        GlobePictureMarker((point as GlobePoint).entry, (id) => latest.current.onEntryClick(id)),
      )
      .onGlobeReady(() => {
        // The earth's picture is darker than the pages around it.
        surface.color = color.setScalar(BRIGHTNESS);
        setCursor("grab");
        setReady(true);
      });
    // A finger that moves up or down scrolls the page, one that moves sideways turns the globe.
    made.renderer().domElement.style.touchAction = "pan-y";
    // A globe is a function, too: React would call it.
    setGlobe(() => made);
    return () => {
      made._destructor();
      // Browsers allow a page only some of these at a time.
      made.renderer().forceContextLoss();
      container.replaceChildren();
    };
  }, [latest]);

  useEffect(() => {
    globe?.width(side).height(side);
  }, [globe, side]);

  useEffect(() => {
    globe
      ?.pointsData([...points])
      .htmlElementsData(points.filter(({ entry }) => sanitizeImageUrl(entry.imageUrl)));
  }, [globe, points]);

  useEffect(() => {
    if (isInView) globe?.resumeAnimation();
    else globe?.pauseAnimation();
  }, [globe, isInView]);

  useEffect(() => {
    const newest = points[0];
    if (!globe || !isReady || !newest) return;
    const isCalm = matchMedia("(prefers-reduced-motion: reduce)").matches;
    try {
      Object.assign(globe.controls(), { autoRotate: !isCalm, autoRotateSpeed: 0.8, enableZoom: true });
    } catch (error) {
      console.error("❌ Error setting up globe:", error);
    }
    const flight = setTimeout(
      () => globe.pointOfView({ lat: newest.lat, lng: newest.lng, altitude: 2 }, isCalm ? 0 : FLIGHT_MS),
      FLIGHT_AFTER_MS,
    );
    return () => clearTimeout(flight);
  }, [globe, isReady, points]);

  return <div ref={frame} className="size-full" />;
}
