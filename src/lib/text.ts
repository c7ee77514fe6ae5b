/** Small per-screen text tables: the language's own text, else English. */
export function pick<T>(lang: string, texts: { en: T } & Partial<Record<string, T>>): T {
  return (Object.hasOwn(texts, lang) ? texts[lang] : undefined) ?? texts.en;
}

/** Puts values into a text's placeholders, "{name}" or "{{name}}"; each placeholder occurs once. */
export function fill(text: string, values: Record<string, string | number>): string {
  let filled = text;
  for (const [name, value] of Object.entries(values)) {
    const placeholder = filled.includes(`{{${name}}}`) ? `{{${name}}}` : `{${name}}`;
    filled = filled.replace(placeholder, () => String(value));
  }
  return filled;
}

/** Minutes and seconds: "01:05". */
export function formatCountdown(ms?: number): string {
  if (ms === undefined || Number.isNaN(ms)) return "--:--";
  const seconds = Math.max(0, Math.floor(ms / 1000));
  return [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, "0")).join(":");
}
