import type { LanguageCode } from "#/lib/text";

/** A heading begins with its section's symbol and a blank. */
export interface PrivacyTexts {
  title: string;
  subtitle: string;
  intro: string;
  section1Title: string;
  section1Items: string[];
  section2Title: string;
  section2Items: string[];
  section3Title: string;
  section3Items: string[];
  section4Title: string;
  section4Items: string[];
  section5Title: string;
  section5Items: string[];
  section6Title: string;
  section6Text: string;
  section7Title: string;
  lastUpdate: string;
  close: string;
}

/** Every sentence has to stay true: whoever changes what leaves the device changes it here, too. */
export const PRIVACY_TEXTS: Record<LanguageCode, PrivacyTexts> = {
  de: {
    title: "Datenschutz & Rechtliches",
    subtitle: "Deine Daten, deine Kontrolle",
    intro:
      "Ihr Tagebuch gehört Ihnen. Es liegt auf Ihrem Gerät. Hier steht, was es verlässt, wann das geschieht und wie es dabei geschützt ist.",
    section1Title: "📊 Welche Daten sammeln wir?",
    section1Items: [
      "Den Geräte-Hash, eine zufällige Kennung. Er begleitet Anfragen an unseren Dienst, zum Beispiel Saisonpunkte.",
      "Feedback, Fehlerberichte und Protokolle, nur wenn Sie sie selbst absenden. Ein Wunsch steht mit Ihrem Benutzernamen auf der öffentlichen Wunschliste.",
    ],
    section2Title: "🔒 Was sammeln wir NICHT?",
    section2Items: [
      "Tagebucheinträge. Sie bleiben auf dem Gerät, außer in Backups und im Sync, die Sie selbst einschalten.",
      "Persönliche Angaben wie Name, E-Mail oder Adresse. Nur mit einem Konto speichern wir, was Sie dort eingeben, Ihr Profil und Ihren Fortschritt. Ein Platz in der Rangliste braucht kein Konto: Wir speichern den Namen, den Sie dort tragen, Ihr Land und Ihre Punkte, und alle können sie sehen.",
      "Ihren Standort. Nur wenn Sie Orte oder Karten nutzen, erfahren der Kartendienst und die Ortssuche, welche Gegend Sie ansehen oder suchen.",
      "Nutzungsverhalten oder Tracking-Daten.",
      "Kontakte, Fotos oder andere Medien. Musikdienste erfahren nur, welche Songs Sie suchen, hören oder in einem Eintrag ansehen, denn das Cover kommt von ihnen.",
    ],
    section3Title: "🛡️ Wie schützen wir Ihre Daten?",
    section3Items: [
      "Verschlüsselung: Backups, Kopien in der Cloud und Safe-Notizen hinter einem Passwort sind verschlüsselt. Die Einträge in Browsern und auf Handys sind es nicht.",
      "Keine Cloud ohne Sie: Einträge verlassen das Gerät nur, wenn Sie ein Backup machen oder den Sync einschalten.",
      "Passwortschutz: Nur Sie kennen Ihr Passwort. Es sperrt die App und verschlüsselt Ihre Backups.",
      "DSGVO-konform: entwickelt und gehostet in der Europäischen Union.",
    ],
    section4Title: "📍 Wo werden Daten gespeichert?",
    section4Items: [
      "Die Tagebuch-Datenbank: lokal auf Ihrem Gerät. Cloud-Backups und Sync legen verschlüsselte Kopien in Ihrer eigenen Cloud ab.",
    ],
    section5Title: "✅ Ihre Rechte (DSGVO)",
    section5Items: [
      "Auskunft: Sie können eine Übersicht Ihrer Daten verlangen.",
      "Löschung: Auf Wunsch löschen wir Ihre Daten.",
      "Übertragbarkeit: Mit einem Backup nehmen Sie Ihre Daten jederzeit mit.",
      "Widerspruch: Zusätzliche Funktionen lassen sich in den Einstellungen abschalten.",
    ],
    section6Title: "📧 Kontakt & Fragen",
    section6Text: "Fragen zu Datenschutz und Rechtlichem beantworten wir gern. Schreiben Sie uns.",
    section7Title: "📅 Letzte Aktualisierung",
    lastUpdate: "Januar 2026",
    close: "Schließen",
  },
  en: {
    title: "Privacy & Legal",
    subtitle: "Your data, your control",
    intro:
      "Your journal is yours. It lives on your device. This page says what leaves it, when, and how it is protected on the way.",
    section1Title: "📊 What data do we collect?",
    section1Items: [
      "The device hash, a random identifier. It goes along with requests to our service, such as season points.",
      "Feedback, error reports and logs, only when you send them yourself. A wish appears on the public wishlist with your username.",
    ],
    section2Title: "🔒 What do we NOT collect?",
    section2Items: [
      "Journal entries. They stay on the device, except in the backups and the sync that you switch on.",
      "Personal information such as name, e-mail or address. Only with an account do we keep what you enter there, your profile and your progress. A place on the leaderboard needs no account: we keep the name you use there, your country and your points, and everybody can see them.",
      "Your location. Only when you use places or maps do the map service and the place search learn which area you look at or search for.",
      "Usage behavior or tracking data.",
      "Contacts, photos or other media files. Music services learn only which songs you search for, listen to or look at in an entry, because they send the cover.",
    ],
    section3Title: "🛡️ How do we protect your data?",
    section3Items: [
      "Encryption: backups, copies in the cloud and Safe notes behind a password are encrypted. The entries in browsers and on phones aren't.",
      "No cloud without you: entries leave the device only when you make a backup or switch the sync on.",
      "Password protection: only you know your password. It locks the app and encrypts your backups.",
      "GDPR compliant: developed and hosted in the European Union.",
    ],
    section4Title: "📍 Where is data stored?",
    section4Items: [
      "The journal database: locally on your device. Cloud backups and the sync put encrypted copies into your own cloud.",
    ],
    section5Title: "✅ Your Rights (GDPR)",
    section5Items: [
      "Access: you may ask for an overview of your data.",
      "Deletion: we delete your data when you ask us to.",
      "Portability: a backup takes your data with you at any time.",
      "Objection: optional features can be switched off in the settings.",
    ],
    section6Title: "📧 Contact & Questions",
    section6Text: "We are glad to answer questions about privacy and legal matters. Write to us.",
    section7Title: "📅 Last Updated",
    lastUpdate: "January 2026",
    close: "Close",
  },
  es: {
    title: "Privacidad y aspectos legales",
    subtitle: "Tus datos, tu control",
    intro:
      "Tu diario es tuyo. Está en tu dispositivo. Aquí te contamos qué sale de él, cuándo y cómo va protegido.",
    section1Title: "📊 ¿Qué datos recopilamos?",
    section1Items: [
      "El hash del dispositivo, un identificador aleatorio. Acompaña a las peticiones a nuestro servicio, como los puntos de temporada.",
      "Comentarios, informes de errores y registros, solo cuando tú los envías. Un deseo aparece en la lista pública con tu nombre de usuario.",
    ],
    section2Title: "🔒 ¿Qué NO recopilamos?",
    section2Items: [
      "Las entradas del diario. Se quedan en el dispositivo, salvo en las copias y la sincronización que tú actives.",
      "Información personal como nombre, correo o dirección. Solo con una cuenta guardamos lo que escribas en ella, tu perfil y tu progreso. Un puesto en la clasificación no necesita cuenta: guardamos el nombre que usas allí, tu país y tus puntos, y todo el mundo puede verlos.",
      "Tu ubicación. Solo si usas lugares o mapas, el servicio de mapas y la búsqueda de lugares saben qué zona miras o buscas.",
      "Comportamiento de uso o datos de seguimiento.",
      "Contactos, fotos u otros archivos. Los servicios de música solo saben qué canciones buscas, escuchas o miras en una entrada, porque la portada viene de ellos.",
    ],
    section3Title: "🛡️ ¿Cómo protegemos tus datos?",
    section3Items: [
      "Cifrado: las copias de seguridad, las copias en la nube y las notas de la caja fuerte con contraseña están cifradas. Las entradas en navegadores y móviles, no.",
      "Sin nube sin ti: las entradas solo salen del dispositivo si haces una copia o activas la sincronización.",
      "Contraseña: solo tú la conoces. Bloquea la app y cifra tus copias.",
      "Conforme al RGPD: desarrollado y alojado en la Unión Europea.",
    ],
    section4Title: "📍 ¿Dónde se guardan los datos?",
    section4Items: [
      "La base de datos del diario: en tu dispositivo. Las copias en la nube y la sincronización dejan copias cifradas en tu propia nube.",
    ],
    section5Title: "✅ Tus derechos (RGPD)",
    section5Items: [
      "Acceso: puedes pedir un resumen de tus datos.",
      "Supresión: borramos tus datos si nos lo pides.",
      "Portabilidad: con una copia de seguridad te llevas tus datos cuando quieras.",
      "Oposición: las funciones opcionales se pueden desactivar en los ajustes.",
    ],
    section6Title: "📧 Contacto y preguntas",
    section6Text: "Respondemos con gusto a tus preguntas sobre privacidad y aspectos legales. Escríbenos.",
    section7Title: "📅 Última actualización",
    lastUpdate: "Enero de 2026",
    close: "Cerrar",
  },
  fr: {
    title: "Confidentialité et mentions légales",
    subtitle: "Vos données, votre contrôle",
    intro:
      "Votre journal vous appartient. Il se trouve sur votre appareil. Voici ce qui en sort, quand, et comment c'est protégé.",
    section1Title: "📊 Quelles données collectons-nous ?",
    section1Items: [
      "Le hachage de l'appareil, un identifiant aléatoire. Il accompagne les requêtes à notre service, par exemple les points de saison.",
      "Les avis, rapports d'erreur et journaux techniques, seulement quand vous les envoyez. Un souhait figure sur la liste publique avec votre nom d'utilisateur.",
    ],
    section2Title: "🔒 Que ne collectons-nous PAS ?",
    section2Items: [
      "Les entrées du journal. Elles restent sur l'appareil, sauf dans les sauvegardes et la synchronisation que vous activez.",
      "Les informations personnelles : nom, e-mail, adresse. Avec un compte seulement, nous gardons ce que vous y saisissez, votre profil et vos progrès. Une place au classement ne demande pas de compte : nous gardons le nom que vous y portez, votre pays et vos points, et tout le monde peut les voir.",
      "Votre position. Si vous utilisez les lieux ou les cartes, le service de cartes et la recherche de lieux apprennent quelle zone vous regardez ou cherchez.",
      "Les habitudes d'utilisation ou données de suivi.",
      "Les contacts, photos ou autres médias. Les services de musique apprennent seulement quels titres vous cherchez, écoutez ou regardez dans une entrée, car la pochette vient d'eux.",
    ],
    section3Title: "🛡️ Comment protégeons-nous vos données ?",
    section3Items: [
      "Chiffrement : les sauvegardes, les copies dans le cloud et les notes du coffre-fort avec mot de passe sont chiffrées. Les entrées dans les navigateurs et sur les téléphones ne le sont pas.",
      "Pas de cloud sans vous : les entrées ne quittent l'appareil que si vous faites une sauvegarde ou activez la synchronisation.",
      "Mot de passe : personne d'autre que vous ne le connaît. Il verrouille l'app et chiffre vos sauvegardes.",
      "Conforme au RGPD : développé et hébergé dans l'Union européenne.",
    ],
    section4Title: "📍 Où sont stockées les données ?",
    section4Items: [
      "La base de données du journal : sur votre appareil. Les sauvegardes cloud et la synchronisation déposent des copies chiffrées dans votre propre cloud.",
    ],
    section5Title: "✅ Vos droits (RGPD)",
    section5Items: [
      "Accès : vous pouvez demander un aperçu de vos données.",
      "Effacement : nous supprimons vos données sur demande.",
      "Portabilité : une sauvegarde vous permet d'emporter vos données à tout moment.",
      "Opposition : les fonctions facultatives se désactivent dans les réglages.",
    ],
    section6Title: "📧 Contact et questions",
    section6Text:
      "Nous répondons volontiers à vos questions sur la confidentialité et les aspects légaux. Écrivez-nous.",
    section7Title: "📅 Dernière mise à jour",
    lastUpdate: "Janvier 2026",
    close: "Fermer",
  },
  it: {
    title: "Privacy e note legali",
    subtitle: "I tuoi dati, il tuo controllo",
    intro:
      "Il tuo diario è tuo. Vive sul tuo dispositivo. Qui trovi che cosa ne esce, quando e come è protetto.",
    section1Title: "📊 Quali dati raccogliamo?",
    section1Items: [
      "L'hash del dispositivo, un identificatore casuale. Accompagna le richieste al nostro servizio, per esempio i punti della stagione.",
      "Feedback, segnalazioni di errori e registri, solo quando li invii tu. Un desiderio compare nella lista pubblica con il tuo nome utente.",
    ],
    section2Title: "🔒 Che cosa NON raccogliamo?",
    section2Items: [
      "Le pagine del diario. Restano sul dispositivo, tranne nei backup e nella sincronizzazione che attivi tu.",
      "Informazioni personali come nome, e-mail o indirizzo. Solo con un account conserviamo ciò che vi inserisci, il profilo e i progressi. Un posto in classifica non richiede un account: conserviamo il nome che usi lì, il paese e i punti, e tutti possono vederli.",
      "La tua posizione. Solo se usi luoghi o mappe, il servizio di mappe e la ricerca dei luoghi sanno quale zona guardi o cerchi.",
      "Abitudini d'uso o dati di tracciamento.",
      "Contatti, foto o altri file. I servizi musicali sanno solo quali brani cerchi, ascolti o guardi in una pagina, perché la copertina arriva da loro.",
    ],
    section3Title: "🛡️ Come proteggiamo i tuoi dati?",
    section3Items: [
      "Cifratura: i backup, le copie nel cloud e le note della cassaforte con password sono cifrati. Le pagine nei browser e sui telefoni no.",
      "Niente cloud senza di te: le pagine lasciano il dispositivo solo se fai un backup o attivi la sincronizzazione.",
      "Password: la conosci solo tu. Blocca l'app e cifra i tuoi backup.",
      "Conforme al GDPR: sviluppato e ospitato nell'Unione europea.",
    ],
    section4Title: "📍 Dove sono salvati i dati?",
    section4Items: [
      "Il database del diario: sul tuo dispositivo. I backup nel cloud e la sincronizzazione mettono copie cifrate nel tuo cloud personale.",
    ],
    section5Title: "✅ I tuoi diritti (GDPR)",
    section5Items: [
      "Accesso: puoi chiedere un riepilogo dei tuoi dati.",
      "Cancellazione: eliminiamo i tuoi dati su richiesta.",
      "Portabilità: con un backup porti via i tuoi dati quando vuoi.",
      "Opposizione: le funzioni facoltative si disattivano nelle impostazioni.",
    ],
    section6Title: "📧 Contatti e domande",
    section6Text: "Rispondiamo volentieri alle domande su privacy e aspetti legali. Scrivici.",
    section7Title: "📅 Ultimo aggiornamento",
    lastUpdate: "Gennaio 2026",
    close: "Chiudi",
  },
};
