let segmenter: Intl.Segmenter | undefined;

/** The characters that a reader sees: an emoji made of several code points is one of them. */
export function splitGraphemes(text: string): string[] {
  // Older web views can't tell them apart.
  if (!("Segmenter" in Intl)) return Array.from(text);
  segmenter ??= new Intl.Segmenter(undefined, { granularity: "grapheme" });
  return Array.from(segmenter.segment(text), ({ segment }) => segment);
}
