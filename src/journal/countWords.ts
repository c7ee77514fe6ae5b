/** They stand between words. Other tags, as for a bold letter, may stand within one. */
const BREAK = /<\/?(?:br|p|div|h[1-6]|ul|ol|li|blockquote|pre|table|tr|td|th|hr)\b[^<>]*>/gi;

/** Words of a text as its writer sees it, without its markup. */
export const countWords = (text: string | null | undefined): number =>
  text
    ?.replace(BREAK, " ")
    .replace(/<[^<>]*>/g, "")
    .replaceAll("&nbsp;", " ")
    .match(/\S+/g)?.length ?? 0;
