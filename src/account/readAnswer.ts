const isPlain = (value: unknown) => ["string", "number", "boolean"].includes(typeof value);

/** The online service may answer anything, and a view can draw plain values only: the others are left out. */
export const readRecord = <T extends object>(value: unknown): Partial<T> =>
  Object.fromEntries(
    Object.entries((value ?? {}) as Partial<T>).filter(([, field]) => isPlain(field)),
  ) as Partial<T>;

export const readRecords = <T extends object>(value: unknown): Partial<T>[] =>
  Array.isArray(value) ? value.map((one) => readRecord<T>(one)) : [];
