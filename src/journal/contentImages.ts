const PICTURE = /<img[^>]+src=["']([^"']*)["']/gi;

/** The addresses of the pictures in an entry's text, in document order. */
export function extractContentImageSources(content: string | null | undefined): string[] {
  if (!content) return [];
  return Array.from(searchedText(content).matchAll(PICTURE), (match) => match[1] ?? "");
}

function searchedText(content: string): string {
  if (!content.trimStart().startsWith("{")) return content;
  try {
    const { text } = JSON.parse(content) as { text?: unknown };
    return typeof text === "string" ? text : content;
  } catch {
    return content;
  }
}
