import { useEffect, useRef, useState } from "react";
import type { PlaceRecord } from "../place";
import { searchPlaces } from "./placeSearch";

const SEARCH_DELAY_MS = 500;

/** Searches half a second after the last letter; an answer overtaken by a later search is dropped. */
export function usePlaceSearch() {
  const [query, setText] = useState("");
  const [results, setResults] = useState<PlaceRecord[]>([]);
  const [searching, setSearching] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useRef(0);
  useEffect(() => () => clearTimeout(timer.current), []);

  const setQuery = (text: string) => {
    setText(text);
    clearTimeout(timer.current);
    const mine = ++latest.current;
    if (text.trim().length < 3) {
      setResults([]);
      setSearching(false);
      return;
    }
    setSearching(true);
    timer.current = setTimeout(() => {
      void searchPlaces(text).then((places) => {
        if (mine !== latest.current) return;
        setResults(places);
        setSearching(false);
      });
    }, SEARCH_DELAY_MS);
  };
  return { query, setQuery, results, searching };
}
