const DAY_MS = 86_400_000;

/** A number that stays with a text for ever: entries keep their quote by it. */
export function quoteHash(text: string): number {
  let hash = 5381;
  // Only the shifted part wraps at 32 bits; the sum grows on.
  for (let i = 0; i < text.length; i++) hash = (hash << 5) + hash + text.charCodeAt(i);
  return Math.abs(hash);
}

/** The quote of an entry, always the same one; without an entry the quote of the day. */
export function pickQuote(quotes: readonly string[], entryId?: string): string {
  const place = entryId === undefined ? Math.floor(Date.now() / DAY_MS) : quoteHash(entryId);
  return quotes[place % quotes.length] ?? "";
}
