const isPlain = (value: unknown) => ["string", "number", "boolean"].includes(typeof value);

/** Answers and stored records may hold anything, and a view can draw plain values only: the others are left out. */
export const plainRecord = <T extends object>(value: unknown): Partial<T> =>
  Object.fromEntries(
    Object.entries((value ?? {}) as Partial<T>).filter(([, field]) => isPlain(field)),
  ) as Partial<T>;

/** Those of a list that say what a view needs of each. */
export const plainRecords = <T extends object>(value: unknown, ...needed: (keyof T)[]): T[] =>
  Array.isArray(value)
    ? value
        .map((one) => plainRecord<T>(one))
        .filter((one): one is T => needed.every((field) => (one[field] ?? "") !== ""))
    : [];
