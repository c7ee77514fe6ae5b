import { useEffect, useRef, useState } from "react";

interface DelayedSearchOptions {
  /** How long the typing must pause. */
  delayMs: number;
  /** Shorter texts, blanks at their ends aside, find nothing. */
  minLength: number;
}

/** Searches once the typing pauses. Only the latest search fills the list: an overtaken answer is dropped. */
export function useDelayedSearch<T>(
  search: (query: string) => Promise<T[]>,
  { delayMs, minLength }: DelayedSearchOptions,
) {
  const [query, setText] = useState("");
  const [results, setResults] = useState<T[]>([]);
  const [isSearching, setSearching] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useRef(0);
  useEffect(() => () => clearTimeout(timer.current), []);

  const setQuery = (text: string) => {
    setText(text);
    clearTimeout(timer.current);
    const mine = ++latest.current;
    const show = (found: T[]) => {
      if (mine !== latest.current) return;
      setResults(found);
      setSearching(false);
    };
    if (text.trim().length < minLength) {
      show([]);
      return;
    }
    // Before the answer nobody can say that there is nothing.
    setSearching(true);
    timer.current = setTimeout(() => void search(text).then(show, () => show([])), delayMs);
  };
  return { query, setQuery, results, isSearching };
}
