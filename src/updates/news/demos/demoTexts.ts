/** The words around what can be tried inside the release notes. */
export const TRY_TEXTS = {
  de: {
    tryIt: "Probier es aus! →",
    moodHint: "Du findest es oben rechts auf der Home-Seite 👤",
    bellHint: "Du findest es auf der Home-Seite oben rechts 🔔",
    account: "Konto",
  },
  en: {
    tryIt: "Try it out! →",
    moodHint: "You'll find it in the top right on the home page 👤",
    bellHint: "You'll find it on the home page in the top right 🔔",
    account: "Account",
  },
  es: {
    tryIt: "¡Pruébalo! →",
    moodHint: "Lo encontrarás arriba a la derecha en la página de inicio 👤",
    bellHint: "Lo encontrarás en la página de inicio arriba a la derecha 🔔",
    account: "Cuenta",
  },
  fr: {
    tryIt: "Essaie-le! →",
    moodHint: "Tu le trouveras en haut à droite sur la page d'accueil 👤",
    bellHint: "Tu le trouveras en haut à droite de la page d'accueil 🔔",
    account: "Compte",
  },
  it: {
    tryIt: "Provalo! →",
    moodHint: "Lo trovi in alto a destra nella homepage 👤",
    bellHint: "Lo trovi in alto a destra nella pagina home 🔔",
    account: "Account",
  },
};

export const ANT_TEXTS = {
  de: {
    play: "🐜 Spielen",
    wishlist: "⭐ Wishlist",
    feedback: "💬 Feedback",
    hint: "Teste es jetzt und sammle Futter!",
  },
  en: {
    play: "🐜 Play",
    wishlist: "⭐ Wishlist",
    feedback: "💬 Feedback",
    hint: "Try it now and collect food!",
  },
  es: {
    play: "🐜 Jugar",
    wishlist: "⭐ Lista de deseos",
    feedback: "💬 Comentarios",
    hint: "¡Pruébalo ahora y recolecta comida!",
  },
  fr: {
    play: "🐜 Jouer",
    wishlist: "⭐ Liste de souhaits",
    feedback: "💬 Commentaires",
    hint: "Essaie-le maintenant et collecte de la nourriture!",
  },
  it: {
    play: "🐜 Gioca",
    wishlist: "⭐ Wishlist",
    feedback: "💬 Feedback",
    hint: "Provalo ora e raccogli cibo!",
  },
};

export const SWITCH_TEXTS = {
  de: { current: "Aktuell:", click: "Klicke zum Wechseln!", hover: "← Hover hier" },
  en: { current: "Current:", click: "Click to switch!", hover: "← Hover here" },
  es: { current: "Actual:", click: "¡Haz clic para cambiar!", hover: "← Pasa el cursor aquí" },
  fr: { current: "Actuel:", click: "Cliquez pour changer!", hover: "← Survolez ici" },
  it: { current: "Attuale:", click: "Clicca per cambiare!", hover: "← Passa sopra qui" },
};
