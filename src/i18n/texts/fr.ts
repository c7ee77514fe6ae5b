import type { UiTexts } from "../texts";

export const UI_TEXTS_FR: UiTexts = {
  general: {
    languageLabel: "Langue",
    languageOptions: {
      de: "Deutsch",
      en: "English",
      es: "Español",
      fr: "Français",
      it: "Italiano",
    },
    back: "Retour",
    cancel: "Annuler",
    save: "Enregistrer",
    close: "Fermer",
    all: "Tout",
    copy: "Copier",
    copied: "Copié !",
  },
  home: {
    appName: "Quillaby",
    dayLabels: ["Di", "Lu", "Ma", "Me", "Je", "Ve", "Sa"],
  },
};
