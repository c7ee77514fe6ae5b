const BEGINNING = /data:image\/[\w.+-]+;base64,/g;
const BEHIND = /[^A-Za-z0-9+/=]/g;

/**
 * Cuts a text at the pictures that it holds as data: every second part is a picture. Searched by hand,
 * because a pattern for a whole picture needs memory for each of its letters.
 */
export function splitAtPictures(text: string, shortest = 0): string[] {
  const parts: string[] = [];
  let at = 0;
  BEGINNING.lastIndex = 0;
  for (let found = BEGINNING.exec(text); found; found = BEGINNING.exec(text)) {
    BEHIND.lastIndex = BEGINNING.lastIndex;
    const end = BEHIND.exec(text)?.index ?? text.length;
    BEGINNING.lastIndex = end;
    if (end - found.index < shortest) continue;
    parts.push(text.slice(at, found.index), text.slice(found.index, end));
    at = end;
  }
  parts.push(text.slice(at));
  return parts;
}

/** For whoever counts or searches words: a photo is a hundred times as long as the text around it. */
export const withoutPictures = (text: string): string =>
  text.includes("data:image/")
    ? splitAtPictures(text)
        .filter((_, i) => i % 2 === 0)
        .join("")
    : text;
