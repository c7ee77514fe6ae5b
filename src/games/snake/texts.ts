export const SNAKE_TEXTS = {
  de: {
    restart: "Drücke ENTER oder SPACE zum Neustarten",
    tapToRestart: "Tippe zum Neustarten",
    paused: "Pausiert",
    resume: "Drücke P zum Fortsetzen",
    swipe: "Wische, um zu lenken",
  },
  en: {
    restart: "Press ENTER or SPACE to restart",
    tapToRestart: "Tap to restart",
    paused: "Paused",
    resume: "Press P to resume",
    swipe: "Swipe to steer",
  },
  es: {
    restart: "Presiona ENTER o ESPACIO para reiniciar",
    tapToRestart: "Toca para reiniciar",
    paused: "Pausado",
    resume: "Presiona P para continuar",
    swipe: "Desliza para dirigir",
  },
  fr: {
    restart: "Appuyez sur ENTRÉE ou ESPACE pour recommencer",
    tapToRestart: "Touchez pour recommencer",
    paused: "Pause",
    resume: "Appuyez sur P pour reprendre",
    swipe: "Glissez pour diriger",
  },
  it: {
    restart: "Premi INVIO o SPAZIO per ricominciare",
    tapToRestart: "Tocca per ricominciare",
    paused: "In pausa",
    resume: "Premi P per riprendere",
    swipe: "Scorri il dito per girare",
  },
};
