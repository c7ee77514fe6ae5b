export const PREVIEW_TEXTS = {
  de: { play: "Vorschau abspielen", pause: "Pause" },
  en: { play: "Play preview", pause: "Pause" },
  es: { play: "Reproducir avance", pause: "Pausa" },
  fr: { play: "Écouter l'extrait", pause: "Pause" },
  it: { play: "Ascolta l'anteprima", pause: "Pausa" },
};
