import { Maximize2, Minimize2 } from "lucide-react";
import { useState } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { Position } from "./distance";
import { PlaceMap } from "./PlaceMap";

const TEXTS = {
  de: { shrink: "Karte verkleinern", enlarge: "Karte vergrößern" },
  en: { shrink: "Make the map smaller", enlarge: "Make the map larger" },
  es: { shrink: "Reducir el mapa", enlarge: "Ampliar el mapa" },
  fr: { shrink: "Réduire la carte", enlarge: "Agrandir la carte" },
  it: { shrink: "Riduci la mappa", enlarge: "Ingrandisci la mappa" },
};

interface LocationMapWidgetProps extends Position {
  locationName: string;
  className?: string;
}

/** The entry's place on a map that can be enlarged. */
export function LocationMapWidget({ locationName, latitude, longitude, className }: LocationMapWidgetProps) {
  const texts = pick(useLanguage().lang, TEXTS);
  const [expanded, setExpanded] = useState(false);
  const Icon = expanded ? Minimize2 : Maximize2;
  const label = expanded ? texts.shrink : texts.enlarge;
  return (
    <div className="relative w-full sm:w-1/2">
      <PlaceMap
        label={locationName}
        interactive
        smallButtons
        markers={[{ key: "place", name: locationName, latitude, longitude, popup: locationName }]}
        className={classNames(
          "rounded-control transition-[height] duration-300",
          expanded ? "h-[300px]" : "h-[120px]",
          className,
        )}
      />
      <button
        type="button"
        aria-label={label}
        title={label}
        aria-expanded={expanded}
        onClick={() => setExpanded(!expanded)}
        className="absolute top-1 right-1 grid size-11 place-items-center"
      >
        <span className="grid size-8 place-items-center rounded-small bg-card text-text-primary shadow-float">
          <Icon className="size-4" aria-hidden="true" />
        </span>
      </button>
    </div>
  );
}
