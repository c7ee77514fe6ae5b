import type { LanguageCode } from "#/lib/text";

type Texts = Record<LanguageCode, string>;

export interface SafeTourStep {
  id: string;
  /** Selector of the element that the step shows. */
  target: string;
  title: Texts;
  description: Texts;
}

const step = (id: string, target: string, title: Texts, description: Texts): SafeTourStep => ({
  id,
  target: `[data-safe-tour="${target}"]`,
  title,
  description,
});

/** What the Safe's tour shows, in this order. The window marks its targets with `data-safe-tour`. */
export const SAFE_TOUR_STEPS = [
  step(
    "safe-welcome",
    "welcome",
    {
      de: "Willkommen im Safe! 🔐",
      en: "Welcome to the Safe! 🔐",
      es: "¡Te damos la bienvenida a la caja fuerte! 🔐",
      fr: "Bienvenue dans le coffre-fort ! 🔐",
      it: "Ti diamo il benvenuto nella cassaforte! 🔐",
    },
    {
      de: "Der Safe ist dein persönlicher Tresor für sehr sensible Notizen. Mit einem Safe-Passwort kann niemand sonst sie lesen, und jede Notiz kann noch ein eigenes bekommen.",
      en: "The Safe is your personal vault for very sensitive notes. With a Safe password nobody else can read them, and each note can have a password of its own.",
      es: "Es tu caja fuerte personal para notas muy delicadas. Con una contraseña, nadie más puede leerlas, y cada nota puede tener la suya.",
      fr: "C'est ton coffre-fort personnel pour les notes très sensibles. Avec un mot de passe, personne d'autre ne peut les lire, et chaque note peut avoir le sien.",
      it: "È la tua cassaforte personale per le note più delicate. Con una password nessun altro può leggerle, e ogni nota può averne una propria.",
    },
  ),
  step(
    "safe-new-note",
    "new-note-button",
    {
      de: "Neue Notiz erstellen",
      en: "Create a New Note",
      es: "Crear una nota nueva",
      fr: "Créer une nouvelle note",
      it: "Crea una nuova nota",
    },
    {
      de: "Klicke hier, um eine Notiz zu erstellen. Im nächsten Schritt zeige ich dir den WhatsApp-Import.",
      en: "Click here to create a note. The next step shows you the WhatsApp import.",
      es: "Haz clic aquí para crear una nota. En el siguiente paso verás la importación de WhatsApp.",
      fr: "Clique ici pour créer une note. L'étape suivante te montre l'import WhatsApp.",
      it: "Fai clic qui per creare una nota. Nel prossimo passo vedrai l'importazione da WhatsApp.",
    },
  ),
  step(
    "safe-whatsapp",
    "whatsapp-import",
    {
      de: "WhatsApp Chat Import 💬",
      en: "WhatsApp Chat Import 💬",
      es: "Importar un chat de WhatsApp 💬",
      fr: "Import d'une discussion WhatsApp 💬",
      it: "Importa una chat di WhatsApp 💬",
    },
    {
      de: "Lade einen WhatsApp-ZIP-Export hoch: Exportiere dazu den Chat mit Medien. Alle Nachrichten und Medien werden automatisch erkannt.",
      en: "Attach a WhatsApp ZIP export: export the chat with its media. All messages and media are recognized automatically.",
      es: "Adjunta el ZIP de un chat de WhatsApp exportado con sus archivos. Los mensajes y archivos se reconocen solos.",
      fr: "Joins le ZIP d'une discussion WhatsApp exportée avec ses médias. Messages et médias sont reconnus automatiquement.",
      it: "Allega lo ZIP di una chat di WhatsApp esportata con i media. Messaggi e media vengono riconosciuti da soli.",
    },
  ),
  step(
    "safe-note-card",
    "note-card",
    {
      de: "Deine verschlüsselten Notizen",
      en: "Your Encrypted Notes",
      es: "Tus notas cifradas",
      fr: "Tes notes chiffrées",
      it: "Le tue note cifrate",
    },
    {
      de: "Jede Notiz zeigt ihren Titel und das Datum, an dem du sie erstellt hast. Klicke darauf, um sie zu öffnen und zu bearbeiten.",
      en: "Each note shows its title and the date you created it. Click it to open and edit it.",
      es: "Cada nota muestra su título y la fecha en que la creaste. Haz clic para abrirla y editarla.",
      fr: "Chaque note montre son titre et sa date de création. Clique dessus pour l'ouvrir et la modifier.",
      it: "Ogni nota mostra il titolo e la data di creazione. Fai clic per aprirla e modificarla.",
    },
  ),
  step(
    "safe-note-actions",
    "note-actions",
    {
      de: "Notiz-Aktionen",
      en: "Note Actions",
      es: "Acciones de la nota",
      fr: "Actions sur la note",
      it: "Azioni della nota",
    },
    {
      de: "Mit diesen Buttons kannst du Notizen anheften, bearbeiten und löschen. Angeheftete Notizen bleiben oben.",
      en: "These buttons pin, edit and delete a note. Pinned notes stay at the top.",
      es: "Con estos botones puedes fijar, editar y borrar una nota. Las fijadas se quedan arriba.",
      fr: "Ces boutons épinglent, modifient et suppriment une note. Les notes épinglées restent en haut.",
      it: "Con questi pulsanti fissi, modifichi ed elimini una nota. Quelle fissate restano in alto.",
    },
  ),
  step(
    "safe-settings",
    "settings-button",
    {
      de: "Safe-Einstellungen ⚙️",
      en: "Safe Settings ⚙️",
      es: "Ajustes de la caja fuerte ⚙️",
      fr: "Réglages du coffre-fort ⚙️",
      it: "Impostazioni della cassaforte ⚙️",
    },
    {
      de: "Hier setzt du das Safe-Passwort und wählst, nach welcher Zeit sich der Safe sperrt. Die Verschlüsselung (AES-256, AES-128, ChaCha20) wählst du in jeder neuen Notiz.",
      en: "Here you set the Safe password and choose when the Safe locks itself. The encryption (AES-256, AES-128, ChaCha20) is chosen in each new note.",
      es: "Aquí pones la contraseña y eliges cuándo se bloquea sola. El cifrado (AES-256, AES-128, ChaCha20) se elige en cada nota nueva.",
      fr: "Ici, tu définis le mot de passe et le délai de verrouillage. Le chiffrement (AES-256, AES-128, ChaCha20) se choisit dans chaque nouvelle note.",
      it: "Qui imposti la password e scegli quando si blocca da sola. La cifratura (AES-256, AES-128, ChaCha20) si sceglie in ogni nuova nota.",
    },
  ),
  step(
    "safe-complete",
    "welcome",
    {
      de: "Tour abgeschlossen! 🎉",
      en: "Tour Finished! 🎉",
      es: "¡Tour terminado! 🎉",
      fr: "Visite terminée ! 🎉",
      it: "Tour completato! 🎉",
    },
    {
      de: "Du kennst jetzt alle Funktionen des Safes. Mit einem Safe-Passwort sind deine Notizen geschützt.",
      en: "You now know everything the Safe can do. With a Safe password your notes are protected.",
      es: "Ya conoces todas las funciones. Con una contraseña, tus notas están protegidas.",
      fr: "Tu connais maintenant toutes les fonctions. Avec un mot de passe, tes notes sont protégées.",
      it: "Ora conosci tutte le funzioni. Con una password le tue note sono protette.",
    },
  ),
] as const satisfies readonly SafeTourStep[];
