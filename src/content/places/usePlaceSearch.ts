import { useState } from "react";
import { useDelayedSearch } from "#/lib/useDelayedSearch";
import type { PlaceRecord } from "../place";
import { searchPlaces } from "./placeSearch";

/** Searching begins with the typing: before the answer nobody can say that there is no such place. */
export function usePlaceSearch() {
  // Every answer is a list of its own, also one that was remembered.
  const search = useDelayedSearch(async (query) => [...(await searchPlaces(query))], {
    delayMs: 500,
    minLength: 3,
  });
  const [overtaken, setOvertaken] = useState<PlaceRecord[]>();
  return {
    ...search,
    isSearching: search.results === overtaken,
    setQuery: (text: string) => {
      setOvertaken(search.results);
      search.setQuery(text);
    },
  };
}
