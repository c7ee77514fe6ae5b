/** What the solved riddle opens. */
export const NOTICES = {
  en: {
    sweaterTitle: "New Outfit Unlocked!",
    sweaterMessage: "You received the Yin-Yang Sweater ☯️. Check your profile!",
    gameTitle: "New Game Unlocked!",
    gameMessage: "Boredom-Gotchi is waiting for you! Tap your avatar to play.",
  },
  de: {
    sweaterTitle: "Neues Outfit freigeschaltet!",
    sweaterMessage: "Du hast den Yin-Yang Sweater ☯️ erhalten. Schau in deinem Profil vorbei!",
    gameTitle: "Neues Spiel freigeschaltet!",
    gameMessage: "Langweile-Gotchi wartet auf dich! Tippe auf deinen Avatar um zu spielen.",
  },
  es: {
    sweaterTitle: "¡Nuevo atuendo desbloqueado!",
    sweaterMessage: "Has recibido el jersey Yin-Yang ☯️. ¡Pásate por tu perfil!",
    gameTitle: "¡Nuevo juego desbloqueado!",
    gameMessage: "¡El Gotchi del aburrimiento te espera! Toca tu avatar para jugar.",
  },
  fr: {
    sweaterTitle: "Nouvelle tenue débloquée !",
    sweaterMessage: "Tu as reçu le pull Yin-Yang ☯️. Passe voir ton profil !",
    gameTitle: "Nouveau jeu débloqué !",
    gameMessage: "Le Gotchi de l'ennui t'attend ! Touche ton avatar pour jouer.",
  },
  it: {
    sweaterTitle: "Nuovo outfit sbloccato!",
    sweaterMessage: "Hai ricevuto il maglione Yin-Yang ☯️. Dai un'occhiata al tuo profilo!",
    gameTitle: "Nuovo gioco sbloccato!",
    gameMessage: "Il Gotchi della noia ti aspetta! Tocca il tuo avatar per giocare.",
  },
};
