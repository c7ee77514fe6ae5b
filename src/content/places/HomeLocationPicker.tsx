import { House, Pencil } from "lucide-react";
import { useRef, useState } from "react";
import { useTheme } from "#/frame/theme/context";
import { pick } from "#/lib/text";
import { Dialog } from "#/ui/Dialog";
import { LAYERS } from "#/ui/layers";
import type { PlaceRecord } from "../place";
import { countryFromPlace } from "./distance";
import { getMapHeights } from "./mapTiles";
import { PlaceMiniMap } from "./PlaceMap";
import { ChosenPlace, PlaceSearchList } from "./PlaceSearchList";
import { usePlaceSearch } from "./usePlaceSearch";

const TEXTS = {
  de: {
    button: "Setze deine Home Location",
    search: "Home-Ort suchen...",
    remove: "Entfernen",
    noResults: "Keine Ergebnisse",
    selected: "Ausgewählt",
  },
  en: {
    button: "Set your home location",
    search: "Search home location...",
    remove: "Remove",
    noResults: "No results",
    selected: "Selected",
  },
  es: {
    button: "Indica dónde está tu casa",
    search: "Busca dónde está tu casa...",
    remove: "Quitar",
    noResults: "Sin resultados",
    selected: "Seleccionado",
  },
  fr: {
    button: "Indique où tu habites",
    search: "Cherche où tu habites...",
    remove: "Retirer",
    noResults: "Aucun résultat",
    selected: "Choisi",
  },
  it: {
    button: "Indica dov'è casa tua",
    search: "Cerca dove abiti...",
    remove: "Rimuovi",
    noResults: "Nessun risultato",
    selected: "Scelto",
  },
};

const MORE_TEXTS = {
  de: { edit: "Home Location bearbeiten", searching: "Suche..." },
  en: { edit: "Edit home location", searching: "Searching..." },
  es: { edit: "Editar ubicación de casa", searching: "Buscando..." },
  fr: { edit: "Modifier le domicile", searching: "Recherche..." },
  it: { edit: "Modifica la posizione di casa", searching: "Ricerca..." },
};

interface HomeLocationPickerProps {
  value: PlaceRecord | null;
  /** Whoever shows the picker stores the home. */
  onChange: (home: PlaceRecord | null) => void;
  lang: string;
}

export function HomeLocationPicker({ value, onChange, lang }: HomeLocationPickerProps) {
  const texts = { ...pick(lang, TEXTS), ...pick(lang, MORE_TEXTS) };
  const { themeId } = useTheme();
  const search = usePlaceSearch();
  const [isOpen, setOpen] = useState(false);
  const field = useRef<HTMLInputElement>(null);

  const toggle = () => setOpen(!isOpen);
  return (
    <>
      {value ? (
        <button
          type="button"
          aria-label={texts.edit}
          title={texts.edit}
          aria-expanded={isOpen}
          onClick={toggle}
          className="grid size-11 place-items-center rounded-full text-text-tertiary hover:text-text-primary"
        >
          <Pencil className="size-4" />
        </button>
      ) : (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={toggle}
          className={`inline-flex min-h-11 items-center gap-2 rounded-control px-5 font-semibold ${
            themeId === "light"
              ? "border border-line bg-field"
              : "animate-[drift_3s_ease-in-out_infinite_alternate] bg-[linear-gradient(90deg,#4f46e5,#7c3aed,#be185d,#b45309,#047857,#0e7490,#4f46e5)] bg-[length:300%_100%] text-white"
          }`}
        >
          <House className="size-5" aria-hidden="true" />
          {texts.button}
        </button>
      )}
      {isOpen && (
        <Dialog
          label={texts.search}
          layer={LAYERS.overPrompt}
          onClose={() => setOpen(false)}
          firstFocus={field}
          width="xs"
          className="max-h-[500px] overflow-y-auto p-4"
        >
          {value ? (
            <ChosenPlace place={value} texts={texts} onRemove={() => onChange(null)}>
              <div style={{ height: getMapHeights().mini }}>
                <PlaceMiniMap place={value} className="h-full rounded-control" />
              </div>
            </ChosenPlace>
          ) : (
            <PlaceSearchList
              search={search}
              field={field}
              texts={texts}
              onChoose={(place) => {
                onChange({ ...place, country: countryFromPlace(place.displayName) });
                setOpen(false);
              }}
            />
          )}
        </Dialog>
      )}
    </>
  );
}
