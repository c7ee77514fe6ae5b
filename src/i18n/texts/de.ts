export const UI_TEXTS_DE = {
  general: {
    languageLabel: "Sprache",
    languageOptions: {
      de: "Deutsch",
      en: "English",
      es: "Español",
      fr: "Français",
      it: "Italiano",
    },
    back: "Zurück",
    cancel: "Abbrechen",
    save: "Speichern",
    close: "Schließen",
    all: "Alle",
    copy: "Kopieren",
    copied: "Kopiert!",
  },
  home: {
    appName: "Quillaby",
    dayLabels: ["So", "Mo", "Di", "Mi", "Do", "Fr", "Sa"],
  },
};
