import type { UiTexts } from "../texts";

export const UI_TEXTS_EN: UiTexts = {
  general: {
    languageLabel: "Language",
    languageOptions: {
      de: "Deutsch",
      en: "English",
      es: "Español",
      fr: "Français",
      it: "Italiano",
    },
    back: "Back",
    cancel: "Cancel",
    save: "Save",
    close: "Close",
    all: "All",
    copy: "Copy",
    copied: "Copied!",
  },
  home: {
    appName: "Quillaby",
    dayLabels: ["Su", "Mo", "Tu", "We", "Th", "Fr", "Sa"],
  },
};
