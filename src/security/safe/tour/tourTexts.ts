import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";

const TEXTS = {
  de: {
    title: "Safe Tour starten?",
    question:
      "Möchtest du eine kurze Tour durch den Safe machen? Ich zeige dir alle Features - von verschlüsselten Notizen bis WhatsApp-Import!",
    yes: "Ja, Tour starten",
    no: "Nein, danke",
    back: "Zurück",
    next: "Weiter",
    finish: "Fertig",
    skip: "Überspringen",
    demoPasswords: "🔒 Geheime Passwörter",
    you: "Du",
    howAreYou: "Hey! Wie geht's?",
    great: "Super! Dir auch? 😊",
    demoMedia: "20 Bilder, 4 Audios, 2 Videos",
    demoAttachments: "Anhänge (74)",
  },
  en: {
    title: "Start the Safe tour?",
    question:
      "Would you like a short tour of the Safe? I'll show you everything, from encrypted notes to the WhatsApp import!",
    yes: "Yes, start the tour",
    no: "No, thanks",
    back: "Back",
    next: "Next",
    finish: "Done",
    skip: "Skip",
    demoPasswords: "🔒 Secret passwords",
    you: "You",
    howAreYou: "Hey! How are you?",
    great: "Great! You too? 😊",
    demoMedia: "20 images, 4 audios, 2 videos",
    demoAttachments: "Attachments (74)",
  },
  es: {
    title: "¿Empezar el tour?",
    question:
      "¿Quieres un breve tour por la caja fuerte? Te enseño todo, de las notas cifradas a la importación de WhatsApp.",
    yes: "Sí, empezar",
    no: "No, gracias",
    back: "Atrás",
    next: "Siguiente",
    finish: "Listo",
    skip: "Saltar",
    demoPasswords: "🔒 Contraseñas secretas",
    you: "Tú",
    howAreYou: "¡Hola! ¿Qué tal?",
    great: "¡Genial! ¿Y tú? 😊",
    demoMedia: "20 imágenes, 4 audios, 2 vídeos",
    demoAttachments: "Adjuntos (74)",
  },
  fr: {
    title: "Commencer la visite ?",
    question:
      "Envie d'une courte visite du coffre-fort ? Je te montre tout, des notes chiffrées à l'import WhatsApp !",
    yes: "Oui, commencer",
    no: "Non, merci",
    back: "Retour",
    next: "Suivant",
    finish: "Terminer",
    skip: "Passer",
    demoPasswords: "🔒 Mots de passe secrets",
    you: "Toi",
    howAreYou: "Coucou ! Ça va ?",
    great: "Super ! Et toi ? 😊",
    demoMedia: "20 images, 4 audios, 2 vidéos",
    demoAttachments: "Pièces jointes (74)",
  },
  it: {
    title: "Iniziare il tour?",
    question:
      "Vuoi fare un breve tour della cassaforte? Ti mostro tutto, dalle note cifrate all'importazione da WhatsApp!",
    yes: "Sì, inizia",
    no: "No, grazie",
    back: "Indietro",
    next: "Avanti",
    finish: "Fine",
    skip: "Salta",
    demoPasswords: "🔒 Password segrete",
    you: "Tu",
    howAreYou: "Ehi! Come va?",
    great: "Benissimo! E tu? 😊",
    demoMedia: "20 immagini, 4 audio, 2 video",
    demoAttachments: "Allegati (74)",
  },
};

export const useTourTexts = () => pick(useLanguage().lang, TEXTS);

/** Who the made-up chat is with. */
export const DEMO_NAME = "Lena";
