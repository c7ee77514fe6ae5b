/** Local storage: a broken value counts as absent; a refused write is logged and thrown. */

export function readStoredJson<T>(key: string, fallback: T): T {
  const text = localStorage.getItem(key);
  if (!text) return fallback;
  try {
    return JSON.parse(text) as T;
  } catch {
    return fallback;
  }
}

export function writeStoredJson(key: string, value: unknown): void {
  writeStoredText(key, JSON.stringify(value));
}

export function writeStoredText(key: string, text: string): void {
  try {
    localStorage.setItem(key, text);
  } catch (error) {
    const { name, message } = error as Error;
    const size = Math.round(text.length / 1024);
    console.error(`localStorage save failed for "${key}" (${size} KB): ${name}: ${message}`);
    throw error;
  }
}

/** One-time marks and switches, stored as the text "true". */
export function readFlag(key: string): boolean {
  return localStorage.getItem(key) === "true";
}

export function setFlag(key: string, on = true): void {
  if (on) writeStoredText(key, "true");
  else localStorage.removeItem(key);
}
