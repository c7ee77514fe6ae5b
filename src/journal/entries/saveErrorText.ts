import type { Translate } from "#/i18n/texts";

/** A key that the text tables may have one day; until then the text is German in every language. */
export const saveErrorText = (t: Translate): string =>
  (t as unknown as (key: string) => string)("journal.saveError") || "Fehler beim Speichern";
