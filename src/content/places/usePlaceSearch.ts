import { useDelayedSearch } from "#/lib/useDelayedSearch";
import { searchPlaces } from "./placeSearch";

export const usePlaceSearch = () => useDelayedSearch(searchPlaces, { delayMs: 500, minLength: 3 });
