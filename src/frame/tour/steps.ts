/*
 * Holds the steps of the tour in all languages and turns them into lists in a single one. The
 * order of the array is the order of the tour: a position in it is the index that the provider
 * counts and the card displays. The steps are grouped by page, because each change of page makes
 * the spotlight navigate: four on home, three on feed, two on journal, two on settings, one on
 * about, and the last two back on home. Localizing keeps order and length, so one index fits the
 * list of any language.
 */
import { pick } from "#/lib/text";
import type { LanguageCode } from "#/lib/text";
import type { TourStep } from "./context";

/**
 * One text for each language. As a Record it demands every LanguageCode, so a title or description
 * that lacks a translation doesn't compile, and a new language code asks for texts in every step.
 */
type Texts = Record<LanguageCode, string>;

/**
 * Builds one entry and turns the bare name of its target into a selector: "safe-button" becomes
 * [data-tour="safe-button"]. The name is inserted as it is, so it must not contain quotes, and it
 * has to equal the data-tour attribute on the page exactly. Title and description are spread in as
 * maps of languages, so an entry is not yet a TourStep; localizeTourSteps makes it one. Targets
 * may repeat, as calendar-container does in three steps, but ids should stay distinct, because the
 * spotlight uses them as its key.
 */
const step = (
  id: string,
  page: TourStep["page"],
  target: string,
  texts: { title: Texts; description: Texts },
) => ({ id, page, target: `[data-tour="${target}"]`, ...texts });

/** What the tour shows, in this order. The pages mark its targets with `data-tour`. */
export const TOUR_STEPS = [
  step("welcome", "home", "calendar-container", {
    title: {
      de: "Willkommen bei Quillaby! 👋",
      en: "Welcome to Quillaby! 👋",
      es: "¡Te damos la bienvenida a Quillaby! 👋",
      fr: "Bienvenue dans Quillaby ! 👋",
      it: "Ti diamo il benvenuto su Quillaby! 👋",
    },
    description: {
      de: "Lass mich dir zeigen, wie du Quillaby optimal nutzen kannst. Wir starten hier auf der Startseite mit deinem Streak-Kalender.",
      en: "Let me show you how to get the most out of Quillaby. We start here on the home page with your streak calendar.",
      es: "Deja que te enseñe cómo sacarle el máximo partido a Quillaby. Empezamos aquí, en la página de inicio, con tu calendario de rachas.",
      fr: "Laisse-moi te montrer comment profiter au mieux de Quillaby. On commence ici, sur la page d'accueil, avec ton calendrier de séries.",
      it: "Ti mostro come ottenere il meglio da Quillaby. Iniziamo qui, dalla pagina iniziale, con il calendario delle tue serie.",
    },
  }),
  step("calendar-view", "home", "calendar-container", {
    title: {
      de: "Dein Streak Kalender",
      en: "Your Streak Calendar",
      es: "Tu calendario de rachas",
      fr: "Ton calendrier de séries",
      it: "Il calendario delle tue serie",
    },
    description: {
      de: "Dieser Kalender zeigt deine Journal-Streak. Jedes blaue Quadrat ist ein Tag, an dem du geschrieben hast. Halte deine Streak am Laufen!",
      en: "This calendar shows your journaling streak. Every blue square is a day you wrote. Keep your streak going!",
      es: "Este calendario muestra tu racha de escritura. Cada cuadrado azul es un día en el que escribiste. ¡No pierdas la racha!",
      fr: "Ce calendrier montre ta série d'écriture. Chaque carré bleu est un jour où tu as écrit. Continue sur ta lancée !",
      it: "Questo calendario mostra la tua serie di scrittura. Ogni quadrato blu è un giorno in cui hai scritto. Continua così!",
    },
  }),
  step("calendar-legend", "home", "calendar-legend", {
    title: {
      de: "Deine Fortschrittsanzeige",
      en: "Your Progress Bar",
      es: "Tu barra de progreso",
      fr: "Ta barre de progression",
      it: "I tuoi progressi",
    },
    description: {
      de: "Hier siehst du, wie viele Einträge du insgesamt geschrieben hast. Jeder Balken steht für einen Eintrag.",
      en: "Here you can see how many entries you have written in total. Each bar represents one entry.",
      es: "Aquí ves cuántas entradas has escrito en total. Cada barra representa una entrada.",
      fr: "Ici, tu vois combien d'entrées tu as écrites en tout. Chaque barre représente une entrée.",
      it: "Qui vedi quante pagine hai scritto in tutto. Ogni barra rappresenta una pagina.",
    },
  }),
  step("new-entry-button", "home", "new-entry-button", {
    title: {
      de: "Neuer Eintrag erstellen",
      en: "Create a New Entry",
      es: "Crear una entrada nueva",
      fr: "Créer une nouvelle entrée",
      it: "Crea una nuova pagina",
    },
    description: {
      de: "Klicke hier, um einen neuen Journal-Eintrag zu erstellen. Du kannst Titel, Text, Stimmung und Tags hinzufügen.",
      en: "Click here to create a new journal entry. You can add a title, text, mood, and tags.",
      es: "Haz clic aquí para crear una entrada nueva en tu diario. Puedes añadir título, texto, estado de ánimo y etiquetas.",
      fr: "Clique ici pour créer une nouvelle entrée. Tu peux y ajouter un titre, un texte, une humeur et des tags.",
      it: "Fai clic qui per creare una nuova pagina. Puoi aggiungere titolo, testo, umore e tag.",
    },
  }),
  step("feed-welcome", "feed", "feed-container", {
    title: {
      de: "Deine Einträge im Feed",
      en: "Your Entries in the Feed",
      es: "Tus entradas en el feed",
      fr: "Tes entrées dans le fil",
      it: "Le tue pagine nel feed",
    },
    description: {
      de: "Hier siehst du alle deine Journal-Einträge chronologisch sortiert. Neueste Einträge erscheinen ganz oben.",
      en: "Here you can see all your journal entries sorted chronologically. The newest entries appear at the top.",
      es: "Aquí ves todas las entradas de tu diario por orden cronológico. Las más recientes aparecen arriba del todo.",
      fr: "Ici, tu vois toutes les entrées de ton journal par ordre chronologique. Les plus récentes sont tout en haut.",
      it: "Qui vedi tutte le pagine del tuo diario in ordine cronologico. Le più recenti sono in cima.",
    },
  }),
  step("feed-entry-card", "feed", "entry-card", {
    title: {
      de: "Eintrag-Karte",
      en: "Entry Card",
      es: "Tarjeta de entrada",
      fr: "Carte d'entrée",
      it: "Scheda di una pagina",
    },
    description: {
      de: "Jede Karte zeigt einen deiner Einträge mit Datum, Stimmung und einer Vorschau. Klicke darauf, um den vollständigen Eintrag zu lesen oder zu bearbeiten.",
      en: "Each card shows one of your entries with the date, mood, and a preview. Click on it to read or edit the full entry.",
      es: "Cada tarjeta muestra una de tus entradas con la fecha, el estado de ánimo y una vista previa. Haz clic en ella para leer o editar la entrada completa.",
      fr: "Chaque carte montre une de tes entrées avec la date, l'humeur et un aperçu. Clique dessus pour lire ou modifier l'entrée complète.",
      it: "Ogni scheda mostra una delle tue pagine con data, umore e anteprima. Fai clic per leggere o modificare la pagina completa.",
    },
  }),
  step("feed-delete-buttons", "feed", "delete-buttons", {
    title: {
      de: "Einträge verwalten",
      en: "Manage Entries",
      es: "Gestionar entradas",
      fr: "Gérer les entrées",
      it: "Gestisci le pagine",
    },
    description: {
      de: "Mit diesen Buttons kannst du schnell Einträge auswählen und löschen. Die kleine Leiste unten macht das Verwalten deiner Einträge super einfach!",
      en: "Use these buttons to quickly select and delete entries. The small bar at the bottom makes managing your entries very easy!",
      es: "Con estos botones puedes seleccionar y borrar entradas rápidamente. ¡La pequeña barra de abajo hace que gestionarlas sea facilísimo!",
      fr: "Avec ces boutons, tu peux vite sélectionner et supprimer des entrées. La petite barre du bas rend tout cela très simple !",
      it: "Con questi pulsanti puoi selezionare ed eliminare rapidamente le pagine. La piccola barra in basso rende tutto facilissimo!",
    },
  }),
  step("journal-mode-selector", "journal", "mode-selector", {
    title: {
      de: "Normal & Quillaby Mode",
      en: "Normal & Quillaby Mode",
      es: "Modo normal y modo Quillaby",
      fr: "Mode normal et mode Quillaby",
      it: "Modalità normale e Quillaby",
    },
    description: {
      de: "Wähle zwischen Normal-Modus (freies Schreiben) und Quillaby-Modus (geführtes Dankbarkeits-Journal). Beide Modi helfen dir, deine Gedanken festzuhalten.",
      en: "Choose between Normal mode (free writing) and Quillaby mode (guided gratitude journal). Both modes help you capture your thoughts.",
      es: "Elige entre el modo normal (escritura libre) y el modo Quillaby (diario de gratitud guiado). Los dos te ayudan a plasmar tus pensamientos.",
      fr: "Choisis entre le mode normal (écriture libre) et le mode Quillaby (journal de gratitude guidé). Les deux t'aident à garder une trace de tes pensées.",
      it: "Scegli tra la modalità normale (scrittura libera) e la modalità Quillaby (diario della gratitudine guidato). Entrambe ti aiutano a fissare i tuoi pensieri.",
    },
  }),
  step("journal-attachments", "journal", "attachments", {
    title: {
      de: "Dateien anhängen",
      en: "Attach Files",
      es: "Adjuntar archivos",
      fr: "Joindre des fichiers",
      it: "Allega file",
    },
    description: {
      de: "Hier unten links kannst du Bilder, Audios und andere Dateien zu deinem Eintrag hinzufügen. Mach dein Journal noch persönlicher!",
      en: "Down here on the left you can add images, audio, and other files to your entry. Make your journal even more personal!",
      es: "Aquí abajo a la izquierda puedes añadir imágenes, audios y otros archivos a tu entrada. ¡Haz tu diario aún más personal!",
      fr: "Ici, en bas à gauche, tu peux ajouter des images, des sons et d'autres fichiers à ton entrée. Rends ton journal encore plus personnel !",
      it: "Qui in basso a sinistra puoi aggiungere immagini, audio e altri file alla tua pagina. Rendi il tuo diario ancora più personale!",
    },
  }),
  step("settings-theme", "settings", "theme-toggle", {
    title: {
      de: "Dark/Light Mode",
      en: "Dark / Light Mode",
      es: "Modo oscuro / claro",
      fr: "Mode sombre / clair",
      it: "Modalità scura / chiara",
    },
    description: {
      de: "Hier kannst du zwischen hellem und dunklem Design wechseln. Wähle das Theme, das dir am besten gefällt!",
      en: "Here you can switch between light and dark design. Choose the theme you like best!",
      es: "Aquí puedes cambiar entre el tema claro y el oscuro. ¡Elige el que más te guste!",
      fr: "Ici, tu peux passer du thème clair au thème sombre. Choisis le thème qui te plaît le plus !",
      it: "Qui puoi passare dal tema chiaro a quello scuro. Scegli quello che ti piace di più!",
    },
  }),
  step("settings-password", "settings", "password-section", {
    title: {
      de: "Sicherheit & Passwort",
      en: "Security & Password",
      es: "Seguridad y contraseña",
      fr: "Sécurité et mot de passe",
      it: "Sicurezza e password",
    },
    description: {
      de: "Ändere dein Passwort, aktiviere 2-Faktor-Authentifizierung und stelle Auto-Logout ein. Alle Daten sind verschlüsselt und sicher.",
      en: "Change your password, enable two-factor authentication, and set up auto-logout. All data is encrypted and secure.",
      es: "Cambia tu contraseña, activa la verificación en dos pasos y configura el cierre de sesión automático. Tu diario es solo tuyo.",
      fr: "Change ton mot de passe, active la double authentification et règle la déconnexion automatique. Ton journal n'est qu'à toi.",
      it: "Cambia la password, attiva la verifica in due passaggi e imposta la disconnessione automatica. Il tuo diario è soltanto tuo.",
    },
  }),
  step("about-feedback", "about", "feedback-button", {
    title: {
      de: "Dein Feedback ist wichtig! 💬",
      en: "Your Feedback Matters! 💬",
      es: "¡Tu opinión importa! 💬",
      fr: "Ton avis compte ! 💬",
      it: "La tua opinione conta! 💬",
    },
    description: {
      de: "Hast du Ideen, Wünsche oder Probleme gefunden? Dein Feedback hilft mir, Quillaby noch besser zu machen. Ich lese jede Nachricht!",
      en: "Have ideas, wishes, or found a bug? Your feedback helps me make Quillaby even better. I read every message!",
      es: "¿Tienes ideas o deseos, o has encontrado un fallo? Tu opinión me ayuda a mejorar Quillaby. ¡Leo todos los mensajes!",
      fr: "Tu as des idées, des envies, ou tu as trouvé un bug ? Ton avis m'aide à améliorer Quillaby. Je lis chaque message !",
      it: "Hai idee o desideri, o hai trovato un errore? La tua opinione mi aiuta a migliorare Quillaby. Leggo ogni messaggio!",
    },
  }),
  step("safe-vault", "home", "safe-button", {
    title: {
      de: "Der Safe - Deine geheimen Notizen 🔐",
      en: "The Safe – Your Secret Notes 🔐",
      es: "La caja fuerte: tus notas secretas 🔐",
      fr: "Le coffre-fort : tes notes secrètes 🔐",
      it: "La cassaforte: le tue note segrete 🔐",
    },
    description: {
      de: "Hier kannst du besonders sensible Notizen speichern! Der Safe hat eine separate Verschlüsselung - doppelte Sicherheit für deine geheimsten Gedanken. Perfekt für Passwörter, private Ideen oder alles, was extra geschützt sein soll.",
      en: "Here you can store especially sensitive notes! The safe has separate encryption – double security for your most private thoughts. Perfect for passwords, private ideas, or anything that needs extra protection.",
      es: "¡Aquí puedes guardar notas especialmente delicadas! La caja fuerte tiene su propio cifrado: doble seguridad para tus pensamientos más íntimos. Perfecta para contraseñas, ideas privadas o todo lo que necesite protección extra.",
      fr: "Ici, tu peux garder tes notes les plus sensibles ! Le coffre-fort a son propre chiffrement : une double sécurité pour tes pensées les plus intimes. Parfait pour les mots de passe, les idées privées et tout ce qui mérite une protection de plus.",
      it: "Qui puoi conservare le note più delicate! La cassaforte ha una cifratura separata: doppia sicurezza per i tuoi pensieri più intimi. Perfetta per password, idee private e tutto ciò che va protetto meglio.",
    },
  }),
  step("tour-complete", "home", "calendar-container", {
    title: {
      de: "Tour abgeschlossen! 🎉",
      en: "Tour Complete! 🎉",
      es: "¡Tour completado! 🎉",
      fr: "Visite terminée ! 🎉",
      it: "Tour completato! 🎉",
    },
    description: {
      de: "Du kennst jetzt alle wichtigen Funktionen. Viel Spaß beim Journaling! Du kannst die Tour jederzeit in den Einstellungen neu starten.",
      en: "You now know all the key features. Enjoy journaling! You can restart the tour at any time in the settings.",
      es: "Ya conoces todas las funciones importantes. ¡Disfruta escribiendo! Puedes repetir el tour cuando quieras desde los ajustes.",
      fr: "Tu connais maintenant toutes les fonctions importantes. Bonne écriture ! Tu peux relancer la visite à tout moment dans les réglages.",
      it: "Ora conosci tutte le funzioni importanti. Buona scrittura! Puoi ripetere il tour in qualsiasi momento dalle impostazioni.",
    },
  }),
];

/** The steps in one language; English for a language that they don't speak. */
export const localizeTourSteps = (lang: string): TourStep[] =>
  TOUR_STEPS.map(({ title, description, ...rest }) => ({
    ...rest,
    title: pick(lang, title),
    description: pick(lang, description),
  }));

/**
 * Built once, when the module loads, for code that needs the steps without knowing the user's
 * language. The provider takes two things from it: the length, which decides whether "next" moves
 * on or ends the tour, and the entry that it offers as currentStep. The spotlight looks up the
 * same index in its own localized list and falls back to this German entry only if it finds none
 * there. Both lists come from TOUR_STEPS, so a step added or moved there changes both alike; the
 * tests, however, spell out the total of 14.
 */
export const DEFAULT_TOUR_STEPS = localizeTourSteps("de");
