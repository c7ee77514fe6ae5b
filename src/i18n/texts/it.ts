import type { UiTexts } from "../texts";

export const UI_TEXTS_IT: UiTexts = {
  general: {
    languageLabel: "Lingua",
    languageOptions: {
      de: "Deutsch",
      en: "English",
      es: "Español",
      fr: "Français",
      it: "Italiano",
    },
    back: "Indietro",
    cancel: "Annulla",
    save: "Salva",
    close: "Chiudi",
    all: "Tutto",
    copy: "Copia",
    copied: "Copiato!",
  },
  home: {
    appName: "Quillaby",
    dayLabels: ["Do", "Lu", "Ma", "Me", "Gi", "Ve", "Sa"],
  },
};
