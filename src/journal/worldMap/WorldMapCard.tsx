import { ChevronDown, Globe } from "lucide-react";
import { useMemo, useState } from "react";
import { useNavigate } from "react-router";
import { getMapHeights, getMapZoomLevels } from "#/content/places/mapTiles";
import { PlaceMap } from "#/content/places/PlaceMap";
import { useLanguage } from "#/i18n/context";
import { useSetting } from "#/settings/useSetting";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import type { JournalEntry } from "../entry";
import { entryRoute } from "../entryContent";
import { groupByPlace, hasPosition, type PlaceGroup } from "./placeGroups";

const WORLD_MAP_TEXTS = {
  de: {
    toggle: "Weltkarte anzeigen",
    hide: "Weltkarte ausblenden",
    noLocations: "Keine Orte gefunden",
    noLocationsDesc: "Füge Orte zu deinen Einträgen hinzu, um sie hier zu sehen.",
    viewEntry: "Eintrag öffnen",
    locationSingular: "Ort",
    locationPlural: "Orte",
    entriesAtLocation: "Einträge an diesem Ort",
  },
  en: {
    toggle: "Show World Map",
    hide: "Hide World Map",
    noLocations: "No locations found",
    noLocationsDesc: "Add locations to your entries to see them here.",
    viewEntry: "View Entry",
    locationSingular: "location",
    locationPlural: "locations",
    entriesAtLocation: "Entries at this location",
  },
  es: {
    toggle: "Mostrar el mapa del mundo",
    hide: "Ocultar el mapa del mundo",
    noLocations: "No hay lugares",
    noLocationsDesc: "Añade lugares a tus entradas para verlos aquí.",
    viewEntry: "Ver entrada",
    locationSingular: "lugar",
    locationPlural: "lugares",
    entriesAtLocation: "Entradas en este lugar",
  },
  fr: {
    toggle: "Afficher la carte du monde",
    hide: "Masquer la carte du monde",
    noLocations: "Aucun lieu trouvé",
    noLocationsDesc: "Ajoute des lieux à tes entrées pour les voir ici.",
    viewEntry: "Voir l'entrée",
    locationSingular: "lieu",
    locationPlural: "lieux",
    entriesAtLocation: "Entrées à cet endroit",
  },
  it: {
    toggle: "Mostra la mappa del mondo",
    hide: "Nascondi la mappa del mondo",
    noLocations: "Nessun luogo trovato",
    noLocationsDesc: "Aggiungi luoghi alle tue pagine per vederli qui.",
    viewEntry: "Apri la pagina",
    locationSingular: "luogo",
    locationPlural: "luoghi",
    entriesAtLocation: "Pagine in questo luogo",
  },
};

/** Where the entries were written. */
export function WorldMapCard({ entries }: { entries: JournalEntry[] }) {
  const { lang } = useLanguage();
  const texts = pick(lang, WORLD_MAP_TEXTS);
  const isEnabled = useSetting("locationFeatureEnabled");
  const [isExpanded, setExpanded] = useState(false);
  const located = useMemo(() => entries.filter(hasPosition), [entries]);
  const groups = useMemo(() => (isExpanded ? groupByPlace(located) : []), [isExpanded, located]);
  if (!isEnabled) return null;

  return (
    <section className="card overflow-hidden">
      <button
        type="button"
        aria-expanded={isExpanded}
        onClick={() => setExpanded(!isExpanded)}
        className="flex min-h-13 w-full items-center gap-3 px-5 py-2 md:min-h-16 md:py-3 text-left"
      >
        <Globe className="size-6 shrink-0 text-accent-text" aria-hidden="true" />
        <span className="grow">
          <span className="block font-semibold">{isExpanded ? texts.hide : texts.toggle}</span>
          {located.length > 0 && (
            <span className="block text-label text-text-tertiary">
              {located.length} {located.length === 1 ? texts.locationSingular : texts.locationPlural}
            </span>
          )}
        </span>
        {located.length > 0 && (
          <span
            aria-hidden="true"
            className="rounded-full bg-accent-muted px-2.5 py-1 text-small font-semibold text-text-secondary"
          >
            {located.length}
          </span>
        )}
        <ChevronDown
          className={classNames("size-5 transition", isExpanded && "rotate-180")}
          aria-hidden="true"
        />
      </button>
      {isExpanded && located.length === 0 && (
        <div className="px-5 pb-8 text-center">
          <p className="font-emoji text-page" aria-hidden="true">
            📍
          </p>
          <p className="font-semibold">{texts.noLocations}</p>
          <p className="text-label text-text-tertiary">{texts.noLocationsDesc}</p>
        </div>
      )}
      {isExpanded && located.length > 0 && (
        <div style={{ height: getMapHeights().world }}>
          <PlaceMap
            label={texts.hide}
            interactive
            fitMarkers
            zoom={getMapZoomLevels().world}
            className="h-full"
            markers={groups.map((group) => ({
              ...group,
              count: group.entries.length,
              popup: <PlacePopup group={group} lang={lang} texts={texts} />,
            }))}
          />
        </div>
      )}
    </section>
  );
}

interface PlacePopupProps {
  group: PlaceGroup;
  lang: string;
  texts: { viewEntry: string; entriesAtLocation: string };
}

function PlacePopup({ group, lang, texts }: PlacePopupProps) {
  const { t } = useLanguage();
  const navigate = useNavigate();
  const dates = new Intl.DateTimeFormat(lang, { day: "numeric", month: "short", year: "numeric" });
  const count = group.entries.length;
  return (
    <div className="text-label">
      <h3 className="flex items-center gap-2 font-semibold wrap-anywhere">
        📍 {group.name}
        {count > 1 && <span className="rounded-full bg-accent-muted px-2 py-0.5 text-small">{count}</span>}
      </h3>
      {count > 1 && <p className="mt-1 text-text-tertiary">{texts.entriesAtLocation}</p>}
      <ul className={classNames("mt-2 grid grid-cols-1 gap-1", count > 3 && "max-h-64 overflow-y-auto")}>
        {group.entries.map((entry) => (
          <li key={entry.id} className="flex items-center justify-between gap-3">
            <span className="min-w-0">
              <span className="block truncate font-medium">{entry.title || t("journal.untitled")}</span>
              <span className="block text-small text-text-tertiary">{formatDay(dates, entry.createdAt)}</span>
            </span>
            <button
              type="button"
              onClick={(event) => {
                event.stopPropagation();
                void navigate(entryRoute(entry));
              }}
              className="min-h-11 shrink-0 font-semibold text-accent-text hover:underline"
            >
              {texts.viewEntry}
            </button>
          </li>
        ))}
      </ul>
    </div>
  );
}

function formatDay(dates: Intl.DateTimeFormat, createdAt: string): string {
  const time = new Date(createdAt);
  return Number.isNaN(time.getTime()) ? "" : dates.format(time);
}
