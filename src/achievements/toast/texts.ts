export const ACHIEVEMENT_TOAST_HEADING = {
  en: "Achievement Unlocked!",
  de: "Erfolg freigeschaltet!",
  es: "¡Logro desbloqueado!",
  fr: "Succès débloqué!",
  it: "Obiettivo sbloccato!",
};

export const CLOSE_LABEL = { en: "Close", de: "Schließen", es: "Cerrar", fr: "Fermer", it: "Chiudi" };
