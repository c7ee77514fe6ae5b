import type { LanguageCode } from "#/lib/text";

interface UnlockNotice {
  id: string;
  /** Title and message. */
  texts: Record<LanguageCode, readonly [string, string]>;
  /** What it brings is put on where the avatar is made. */
  isWorn: boolean;
}

/** Achievements that bring something for the avatar: the bell keeps a word of it. */
export const UNLOCK_NOTICES: readonly UnlockNotice[] = [
  {
    id: "beta_legend",
    isWorn: true,
    texts: {
      de: [
        "Neues Outfit freigeschaltet!",
        "Du hast den Beta-Legenden-Hoodie 🏆 erhalten. Danke für deine Unterstützung!",
      ],
      en: ["New Outfit Unlocked!", "You received the Beta Legend Hoodie 🏆. Thanks for your support!"],
      es: [
        "¡Nuevo atuendo desbloqueado!",
        "Has recibido la sudadera leyenda beta 🏆. ¡Gracias por tu apoyo!",
      ],
      fr: ["Nouvelle tenue débloquée !", "Tu as reçu le sweat légende bêta 🏆. Merci pour ton soutien !"],
      it: ["Nuovo outfit sbloccato!", "Hai ricevuto la felpa leggenda beta 🏆. Grazie per il tuo sostegno!"],
    },
  },
  {
    id: "dino_superfan",
    isWorn: true,
    texts: {
      de: ["Neues Outfit freigeschaltet!", "Du hast den exklusiven Dino-Pullover 🦕👕 erhalten!"],
      en: ["New Outfit Unlocked!", "You received the exclusive Dino Sweater 🦕👕!"],
      es: ["¡Nuevo atuendo desbloqueado!", "¡Has recibido el exclusivo jersey dino 🦕👕!"],
      fr: ["Nouvelle tenue débloquée !", "Tu as reçu le pull dino exclusif 🦕👕 !"],
      it: ["Nuovo outfit sbloccato!", "Hai ricevuto l'esclusivo maglione dino 🦕👕!"],
    },
  },
  {
    id: "dino_master_brix",
    isWorn: true,
    texts: {
      de: [
        "Legendäres Outfit freigeschaltet!",
        "Bist du Brix? Du hast den Regenbogen-Dino-Pullover 🌈🦖✨ erhalten!",
      ],
      en: ["Legendary Outfit Unlocked!", "Are you Brix? You received the Rainbow Dino Sweater 🌈🦖✨!"],
      es: ["¡Atuendo legendario desbloqueado!", "¿Eres Brix? ¡Has recibido el jersey dino arcoíris 🌈🦖✨!"],
      fr: ["Tenue légendaire débloquée !", "Es-tu Brix ? Tu as reçu le pull dino arc-en-ciel 🌈🦖✨ !"],
      it: ["Outfit leggendario sbloccato!", "Sei Brix? Hai ricevuto il maglione dino arcobaleno 🌈🦖✨!"],
    },
  },
  {
    id: "christmas_spirit",
    isWorn: true,
    texts: {
      de: [
        "Festliche Outfits freigeschaltet!",
        "Ho ho ho! Du hast den Weihnachts-Pulli 🎄 und die Weihnachtsmütze 🎅 erhalten!",
      ],
      en: ["Festive Outfits Unlocked!", "Ho ho ho! You received the Christmas Sweater 🎄 and Santa Hat 🎅!"],
      es: [
        "¡Atuendos festivos desbloqueados!",
        "¡Jo, jo, jo! ¡Has recibido el jersey navideño 🎄 y el gorro de Papá Noel 🎅!",
      ],
      fr: [
        "Tenues de fête débloquées !",
        "Ho ho ho ! Tu as reçu le pull de Noël 🎄 et le bonnet de Noël 🎅 !",
      ],
      it: [
        "Outfit delle feste sbloccati!",
        "Oh oh oh! Hai ricevuto il maglione di Natale 🎄 e il cappello di Babbo Natale 🎅!",
      ],
    },
  },
  {
    id: "new_years_eve",
    isWorn: true,
    texts: {
      de: ["Feuerwerk freigeschaltet!", "🎊 Auf ein Quillaby-Jahr! Du hast das Feuerwerk 🎆 erhalten!"],
      en: ["Fireworks Unlocked!", "🎊 Here's to a quillaby new year! You received Fireworks 🎆!"],
      es: [
        "¡Fuegos artificiales desbloqueados!",
        "🎊 ¡Por un año muy quillaby! ¡Has recibido los fuegos artificiales 🎆!",
      ],
      fr: ["Feu d'artifice débloqué !", "🎊 À une année très quillaby ! Tu as reçu le feu d'artifice 🎆 !"],
      it: [
        "Fuochi d'artificio sbloccati!",
        "🎊 A un anno molto quillaby! Hai ricevuto i fuochi d'artificio 🎆!",
      ],
    },
  },
  {
    id: "you_are_special",
    isWorn: true,
    texts: {
      de: [
        "Du bist besonders! ⭐",
        "Du hast den Funkel-Hoodie ✨ und funkelnde Sterne erhalten! Du bist besonders!",
      ],
      en: ["You Are Special! ⭐", "You received the Sparkle Hoodie ✨ and twinkling stars! You are special!"],
      es: [
        "¡Eres especial! ⭐",
        "¡Has recibido la sudadera brillante ✨ y estrellas centelleantes! ¡Eres especial!",
      ],
      fr: [
        "Tu es quelqu'un d'exceptionnel ! ⭐",
        "Tu as reçu le sweat scintillant ✨ et des étoiles scintillantes !",
      ],
      it: ["Sei speciale! ⭐", "Hai ricevuto la felpa brillante ✨ e stelle scintillanti! Sei speciale!"],
    },
  },
  {
    id: "reached_2048",
    isWorn: true,
    texts: {
      de: [
        "Legendäres Accessoire freigeschaltet!",
        "Du hast die Digitaluhr 2048 🏆 freigeschaltet! Ein legendäres Accessoire!",
      ],
      en: ["Legendary Accessory Unlocked!", "You unlocked the 2048 Digital Clock 🏆! A legendary accessory!"],
      es: [
        "¡Accesorio legendario desbloqueado!",
        "¡Has desbloqueado el reloj digital 2048 🏆! ¡Un accesorio legendario!",
      ],
      fr: [
        "Accessoire légendaire débloqué !",
        "Tu as débloqué l'horloge numérique 2048 🏆 ! Un accessoire légendaire !",
      ],
      it: [
        "Accessorio leggendario sbloccato!",
        "Hai sbloccato l'orologio digitale 2048 🏆! Un accessorio leggendario!",
      ],
    },
  },
  {
    id: "snake_1000",
    isWorn: false,
    texts: {
      de: ["Schlangengott! ⚡", "Du hast 1000 Punkte erreicht! Jetzt hast du eine Schlange 🐍 als Haustier!"],
      en: ["Snake God! ⚡", "You reached 1000 points! You now have a pet snake 🐍 unlocked!"],
      es: [
        "¡Dios de las serpientes! ⚡",
        "¡Has llegado a 1000 puntos! ¡Ahora tienes una serpiente 🐍 de mascota!",
      ],
      fr: [
        "Dieu des serpents ! ⚡",
        "Tu as atteint 1000 points ! Tu as maintenant un serpent 🐍 de compagnie !",
      ],
      it: ["Dio dei serpenti! ⚡", "Hai raggiunto 1000 punti! Ora hai un serpente 🐍 da compagnia!"],
    },
  },
  {
    id: "sudoku_legend",
    isWorn: true,
    texts: {
      de: [
        "Sudoku-Legende! 👑",
        "Du hast den Sudoku-Legenden-Pullover 👕, die Sonnenbrille 🕶️ und die Mütze freigeschaltet!",
      ],
      en: ["Sudoku Legend! 👑", "You unlocked the Sudoku Legend Sweater 👕, Sunglasses 🕶️ and Beanie!"],
      es: [
        "¡Leyenda del sudoku! 👑",
        "¡Has desbloqueado el jersey de leyenda del sudoku 👕, las gafas de sol 🕶️ y el gorro!",
      ],
      fr: [
        "Légende du sudoku ! 👑",
        "Tu as débloqué le pull de légende du sudoku 👕, les lunettes de soleil 🕶️ et le bonnet !",
      ],
      it: [
        "Leggenda del sudoku! 👑",
        "Hai sbloccato il maglione da leggenda del sudoku 👕, gli occhiali da sole 🕶️ e il berretto!",
      ],
    },
  },
];
