export const TIC_TAC_TOE_TEXTS = {
  de: { resetScores: "Punkte zurücksetzen", click: "Klicke auf ein Feld", cell: "Feld", free: "frei" },
  en: { resetScores: "Reset scores", click: "Click on a field", cell: "Field", free: "free" },
  es: { resetScores: "Reiniciar puntuación", click: "Haz clic en un campo", cell: "Campo", free: "libre" },
  fr: {
    resetScores: "Remettre les scores à zéro",
    click: "Cliquez sur une case",
    cell: "Case",
    free: "libre",
  },
  it: { resetScores: "Azzera i punteggi", click: "Clicca su una casella", cell: "Casella", free: "libera" },
};
