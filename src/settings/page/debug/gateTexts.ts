/** The way in. What lies behind it brings its own texts. */
export const GATE_TEXTS = {
  de: {
    gear: "Debug-Optionen",
    password: "Debug-Passwort:",
    showPassword: "Passwort anzeigen",
    cancel: "Abbrechen",
  },
  en: {
    gear: "Debug options",
    password: "Debug password:",
    showPassword: "Show password",
    cancel: "Cancel",
  },
  es: {
    gear: "Opciones de depuración",
    password: "Contraseña de depuración:",
    showPassword: "Mostrar contraseña",
    cancel: "Cancelar",
  },
  fr: {
    gear: "Options de débogage",
    password: "Mot de passe de débogage :",
    showPassword: "Afficher le mot de passe",
    cancel: "Annuler",
  },
  it: {
    gear: "Opzioni di debug",
    password: "Password di debug:",
    showPassword: "Mostra password",
    cancel: "Annulla",
  },
};

export type GateTexts = (typeof GATE_TEXTS)["en"];
