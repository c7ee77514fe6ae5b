import { LINE_ENDS } from "./lineEnds";

/** Words of a text as its writer sees it, without its markup. */
export const countWords = (text: string | null | undefined): number =>
  text
    ?.replace(LINE_ENDS, " ")
    .replace(/<(?:\/?[a-z]|!--)[^<>]*>/gi, "")
    .replaceAll("&nbsp;", " ")
    .match(/\S+/g)?.length ?? 0;
