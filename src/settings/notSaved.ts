/** Says that a change didn't reach the device's storage. */
export const NOT_SAVED = {
  de: "Das wurde nicht gespeichert. Bitte versuche es noch einmal.",
  en: "This wasn't saved. Please try again.",
  es: "No se ha guardado. Inténtalo de nuevo.",
  fr: "Ce réglage n'a pas été enregistré. Réessaie.",
  it: "La modifica non è stata salvata. Riprova.",
};
