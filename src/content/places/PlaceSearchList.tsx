import type { ReactNode, RefObject } from "react";
import type { PlaceRecord } from "../place";
import type { usePlaceSearch } from "./usePlaceSearch";

interface PlaceSearchListProps {
  search: ReturnType<typeof usePlaceSearch>;
  field: RefObject<HTMLInputElement | null>;
  texts: { search: string; searching: string; noResults: string };
  onChoose: (place: PlaceRecord) => void;
}

/** A search field with the places it found. */
export function PlaceSearchList({ search, field, texts, onChoose }: PlaceSearchListProps) {
  const { query, setQuery, results, isSearching } = search;
  return (
    <>
      <input
        ref={field}
        type="search"
        aria-label={texts.search}
        placeholder={texts.search}
        value={query}
        onChange={(event) => setQuery(event.target.value)}
        className="field min-h-11"
      />
      {query.length >= 3 && (
        <ul className="mt-2 max-h-60 overflow-y-auto" aria-live="polite">
          {isSearching && <li className="p-3 text-label text-text-tertiary">{texts.searching}</li>}
          {!isSearching && results.length === 0 && (
            <li className="p-3 text-label text-text-tertiary">{texts.noResults}</li>
          )}
          {results.map((place) => (
            <li key={`${place.latitude},${place.longitude},${place.displayName}`}>
              <button
                type="button"
                onClick={() => {
                  setQuery("");
                  onChoose(place);
                }}
                className="min-h-11 w-full rounded-control p-3 text-left hover:bg-accent-muted"
              >
                <span className="block font-semibold">{place.name}</span>
                <span className="block text-small text-text-tertiary">{place.displayName}</span>
              </button>
            </li>
          ))}
        </ul>
      )}
    </>
  );
}

interface ChosenPlaceProps {
  place: PlaceRecord;
  texts: { selected: string; remove: string };
  onRemove: () => void;
  children: ReactNode;
}

export function ChosenPlace({ place, texts, onRemove, children }: ChosenPlaceProps) {
  return (
    <div>
      <div className="flex items-center justify-between">
        <span className="eyebrow">{texts.selected}</span>
        <button
          type="button"
          onClick={onRemove}
          className="min-h-11 px-2 text-label font-semibold text-danger hover:underline"
        >
          {texts.remove}
        </button>
      </div>
      <p className="mb-3 font-semibold">{place.name}</p>
      {children}
    </div>
  );
}
