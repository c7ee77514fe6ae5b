import { useMemo, useState, useSyncExternalStore } from "react";
import { betaTracking } from "#/lib/usageFlags";
import { type FeedFilter, type FeedItem, filterItems, isFiltering, NO_FILTER } from "./feedList";
import { readingProgress } from "./readings";

/** What is sought, and what of the journal it leaves. It starts afresh on every visit. */
export function useFeedFilter(items: readonly FeedItem[]) {
  const [filter, setFilter] = useState<FeedFilter>(NO_FILTER);
  const isSearching = filter.text.trim() !== "";
  const progress = useSyncExternalStore(readingProgress.subscribe, () =>
    isSearching ? readingProgress.get().steps : 0,
  );
  // oxlint-disable-next-line react/exhaustive-deps -- more entries may be searchable by now
  const found = useMemo(() => filterItems(items, filter), [items, filter, progress]);

  const change = (patch: Partial<FeedFilter>) => setFilter((before) => ({ ...before, ...patch }));
  return {
    ...filter,
    isActive: isFiltering(filter),
    /** Some of the journal hasn't been searched yet: nothing found means nothing so far. */
    isSearchingOn: isSearching && !readingProgress.get().isComplete,
    found,
    clear: () => setFilter(NO_FILTER),
    search: (text: string) => {
      if (text) betaTracking.usedSearch();
      change({ text });
    },
    /** The whole year, or all years when it is chosen already. */
    toggleYear: (year: number) => {
      if (filter.year === year) return change({ year: null, month: null });
      betaTracking.usedFilter();
      change({ year, month: null });
    },
    toggleMonth: (year: number, month: number) =>
      change(filter.year === year && filter.month === month ? { month: null } : { year, month }),
  };
}

export type FeedFilterState = ReturnType<typeof useFeedFilter>;
