import type { UiTexts } from "../texts";

export const UI_TEXTS_ES: UiTexts = {
  general: {
    languageLabel: "Idioma",
    languageOptions: {
      de: "Deutsch",
      en: "English",
      es: "Español",
      fr: "Français",
      it: "Italiano",
    },
    back: "Volver",
    cancel: "Cancelar",
    save: "Guardar",
    close: "Cerrar",
    all: "Todo",
    copy: "Copiar",
    copied: "¡Copiado!",
  },
  home: {
    appName: "Quillaby",
    dayLabels: ["Do", "Lu", "Ma", "Mi", "Ju", "Vi", "Sá"],
  },
};
