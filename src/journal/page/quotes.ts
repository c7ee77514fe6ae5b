/** The gratitude quotes that stand above an entry while the user has none of their own. */
export const DEFAULT_QUOTES: readonly string[] = [
  "Dankbarkeit macht aus dem, was wir haben, genug für heute.",
];
