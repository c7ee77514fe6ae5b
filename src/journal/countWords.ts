/** Words of a text as it is stored, markup included. */
export const countWords = (text: string | null | undefined): number => text?.match(/\S+/g)?.length ?? 0;
