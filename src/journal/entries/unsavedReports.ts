/** Tells the open journal of saves that failed while nobody waited for them. */
const listeners = new Set<() => void>();

export function reportUnsaved(): void {
  for (const listener of listeners) listener();
}

export function onUnsaved(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
