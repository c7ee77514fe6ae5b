import type { LanguageCode } from "../src/lib/text";
import type { Route } from "./route";

type Texts = readonly [de: string, en: string, es: string, fr: string, it: string];

interface Issue {
  id: number;
  severity: "low" | "medium" | "high" | "critical";
  title: Texts;
  content: Texts;
  affected_versions?: string;
  /** Without it the problem is still open. */
  resolved_in_version?: string;
  /** Names a problem that touched somebody's privacy or safety. */
  cve_id?: string;
}

/** What is known not to work as it should, and what was mended. Keep it true: people decide by it. */
const ISSUES: readonly Issue[] = [
  {
    id: 1,
    severity: "medium",
    title: [
      "Safe: sehr große Chats brauchen Minuten",
      "Safe: very large chats take minutes",
      "Caja fuerte: los chats muy grandes tardan minutos",
      "Coffre-fort : les très grandes discussions prennent des minutes",
      "Cassaforte: le chat molto grandi richiedono minuti",
    ],
    content: [
      "Ein exportierter Chat mit Hunderten Megabyte an Fotos wird langsam gespeichert.\nLass das Fenster offen, bis die Notiz gespeichert ist.",
      "An exported chat with hundreds of megabytes of photos is saved slowly.\nKeep the window open until the note is saved.",
      "Un chat exportado con cientos de megabytes de fotos se guarda despacio.\nDeja la ventana abierta hasta que la nota esté guardada.",
      "Une discussion exportée avec des centaines de mégaoctets de photos s'enregistre lentement.\nLaisse la fenêtre ouverte jusqu'à la fin.",
      "Una chat esportata con centinaia di megabyte di foto si salva lentamente.\nTieni aperta la finestra finché la nota non è salvata.",
    ],
    affected_versions: "0.4.8-beta.3 – 0.4.8-beta.8",
  },
  {
    id: 9,
    severity: "critical",
    title: [
      "Sperre: Sie konnte mit Browserdaten verloren gehen",
      "Lock: it could get lost with the browser's data",
      "Bloqueo: podía perderse con los datos del navegador",
      "Verrou : il pouvait disparaître avec les données du navigateur",
      "Blocco: poteva perdersi con i dati del browser",
    ],
    content: [
      "Verlor ein Browser einen Teil seiner Daten, konnte das Tagebuch ohne Passwort dastehen. Jetzt bleibt die Sperre bei den Einträgen.",
      "When a browser lost some of its data, the journal could be left without its password. Now the lock stays with the entries.",
      "Si el navegador perdía parte de sus datos, el diario podía quedarse sin contraseña. Ahora el bloqueo permanece junto a las entradas.",
      "Quand le navigateur perdait une partie de ses données, le journal pouvait se retrouver sans mot de passe. Le verrou reste maintenant avec les entrées.",
      "Se il browser perdeva una parte dei suoi dati, il diario poteva restare senza password. Ora il blocco rimane insieme alle pagine.",
    ],
    affected_versions: "0.4.8-beta.1 – 0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
    cve_id: "QB-2026-05",
  },
  {
    id: 10,
    severity: "high",
    title: [
      "Safe: Der Browser merkte sich Getipptes",
      "Safe: the browser remembered what was typed",
      "Caja fuerte: el navegador recordaba lo escrito",
      "Coffre-fort : le navigateur retenait ce qu'on écrivait",
      "Cassaforte: il browser ricordava ciò che si scriveva",
    ],
    content: [
      "Manche Browser legten getippte Worte in eigenen Dateien ab, auch aus Formularen des Tagebuchs. Jetzt bekommen sie keine mehr.",
      "Some browsers put typed words into files of their own, also from the journal's forms. They no longer get any.",
      "Algunos navegadores guardaban en sus propios archivos las palabras escritas, también en los formularios del diario. Ya no reciben ninguna.",
      "Certains navigateurs rangeaient les mots tapés dans leurs propres fichiers, même ceux des formulaires du journal. Ils n'en reçoivent plus aucun.",
      "Alcuni browser mettevano le parole scritte in file propri, anche quelle dei moduli del diario. Ora non ne ricevono più.",
    ],
    affected_versions: "0.4.8-beta.3 – 0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
    cve_id: "QB-2026-06",
  },
  {
    id: 11,
    severity: "high",
    title: [
      "iCloud: zwei Geräte, ein Eintrag",
      "iCloud: two devices, one entry",
      "iCloud: dos dispositivos, una entrada",
      "iCloud : deux appareils, une entrée",
      "iCloud: due dispositivi, una pagina",
    ],
    content: [
      "Schrieben zwei Geräte fast zugleich am selben Eintrag, ging der frühere Text verloren. Jetzt findest du ihn im Papierkorb.",
      "When two devices wrote the same entry at almost the same time, the earlier text was lost. Now you find it in the trash.",
      "Si dos dispositivos escribían la misma entrada casi a la vez, se perdía el primer texto. Ahora lo encuentras en la papelera.",
      "Quand deux appareils écrivaient la même entrée presque en même temps, le premier texte était perdu. Tu le trouves maintenant dans la corbeille.",
      "Se due dispositivi scrivevano la stessa pagina quasi insieme, il primo testo andava perso. Ora lo trovi nel cestino.",
    ],
    affected_versions: "0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
  },
  {
    id: 12,
    severity: "high",
    title: [
      "iCloud: Ein zurückgeholtes Backup hielt nicht",
      "iCloud: a restored backup didn't last",
      "iCloud: una copia restaurada no duraba",
      "iCloud : une sauvegarde restaurée ne tenait pas",
      "iCloud: un backup ripristinato non durava",
    ],
    content: [
      "Was gelöscht war und aus einem Backup zurückkam, löschte der nächste Abgleich wieder. Jetzt bleibt es.",
      "What had been deleted and came back from a backup was deleted again by the next sync. Now it stays.",
      "Lo que se había borrado y volvía con una copia se borraba otra vez en la siguiente sincronización. Ahora se queda.",
      "Ce qui avait été supprimé et revenait d'une sauvegarde était de nouveau supprimé à la synchronisation suivante. Maintenant, cela reste.",
      "Ciò che era stato eliminato e tornava da un backup veniva eliminato di nuovo alla sincronizzazione successiva. Ora resta.",
    ],
    affected_versions: "0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
  },
  {
    id: 2,
    severity: "high",
    title: [
      "Safe: voller Speicher beim Verlassen",
      "Safe: leaving it when the device is full",
      "Caja fuerte: dispositivo lleno al salir",
      "Coffre-fort : appareil plein au moment de sortir",
      "Cassaforte: dispositivo pieno all'uscita",
    ],
    content: [
      'War der Gerätespeicher voll und verließ man den Safe mit "Zurück", gingen die letzten Worte einer Notiz verloren. Jetzt bleiben sie, und eine Meldung sagt es.',
      'If the device was full and you left the Safe by the browser\'s "Back", the last words of a note were lost. Now they stay, and a message says so.',
      'Si el dispositivo estaba lleno y salías de la caja fuerte con "Atrás", se perdían las últimas palabras de una nota. Ahora se conservan y un mensaje te avisa.',
      "Si l'appareil était plein et que tu quittais le coffre-fort par « Retour », les derniers mots d'une note étaient perdus. Ils restent maintenant, et un message te le dit.",
      'Se il dispositivo era pieno e uscivi dalla cassaforte con "Indietro", le ultime parole di una nota andavano perse. Ora restano, e un messaggio lo dice.',
    ],
    affected_versions: "0.4.8-beta.3 – 0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
  },
  {
    id: 3,
    severity: "low",
    title: [
      "Aufnahmen im Text brauchen Maus oder Finger",
      "Recordings in a text need a mouse or a finger",
      "Las grabaciones del texto necesitan ratón o dedo",
      "Les enregistrements du texte demandent souris ou doigt",
      "Le registrazioni nel testo richiedono mouse o dito",
    ],
    content: [
      "Mit der Tastatur lassen sie sich dort nicht abspielen. In den Anhängen des Eintrags geht es.",
      "They can't be played there by keyboard. In the entry's attachments they can.",
      "Allí no se pueden reproducir con el teclado. En los adjuntos de la entrada, sí.",
      "On ne peut pas les lancer au clavier à cet endroit. Dans les pièces jointes de l'entrée, si.",
      "Lì non si possono riprodurre con la tastiera. Negli allegati della pagina sì.",
    ],
    affected_versions: "0.4.8-beta.1 – 0.4.8-beta.8",
  },
  {
    id: 4,
    severity: "medium",
    title: [
      "Konto: Protokolle nannten mehr als nötig",
      "Account: logs revealed more than they needed to",
      "Cuenta: los registros decían más de lo necesario",
      "Compte : les rapports en disaient plus que nécessaire",
      "Account: i registri dicevano più del necessario",
    ],
    content: [
      "Ein gesendetes Protokoll konnte die Antwort des Servers auf eine Anmeldung enthalten. Jetzt steht dort nur die Art des Fehlers.",
      "A log that was sent could hold the server's answer to a sign-in. Now it holds only the kind of error.",
      "Un registro enviado podía contener la respuesta del servidor a un inicio de sesión. Ahora solo dice el tipo de fallo.",
      "Un rapport envoyé pouvait contenir la réponse du serveur à une connexion. Il ne dit plus que le type d'erreur.",
      "Un registro inviato poteva contenere la risposta del server a un accesso. Ora contiene solo il tipo di errore.",
    ],
    affected_versions: "0.4.8-beta.6",
    resolved_in_version: "0.4.8-beta.8",
    cve_id: "QB-2026-04",
  },
  {
    id: 5,
    severity: "high",
    title: [
      "Protokoll: Worte aus dem Tagebuch",
      "Log: words from your journal",
      "Registro: palabras del diario",
      "Rapport : des mots du journal",
      "Registro: parole del diario",
    ],
    content: [
      "Manche Fehlermeldungen zitierten den Text oder Ort eines Eintrags. Im Protokoll steht davon nichts mehr.",
      "Some error messages quoted an entry's text or place. Nothing of that is in the log any more.",
      "Algunos mensajes de error citaban el texto o el lugar de una entrada. Ya no queda nada de eso en el registro.",
      "Certains messages d'erreur citaient le texte ou le lieu d'une entrée. Le rapport n'en contient plus rien.",
      "Alcuni messaggi di errore citavano il testo o il luogo di una pagina. Nel registro non ce n'è più traccia.",
    ],
    affected_versions: "0.4.8-beta.1 – 0.4.8-beta.5",
    resolved_in_version: "0.4.8-beta.6",
    cve_id: "QB-2026-03",
  },
  {
    id: 6,
    severity: "critical",
    title: [
      "Sperre: Der Zurück-Knopf zeigte die letzte Seite",
      "Lock: the back button showed the last page",
      "Bloqueo: el botón Atrás mostraba la última página",
      "Verrou : le bouton Retour montrait la dernière page",
      "Blocco: il pulsante Indietro mostrava l'ultima pagina",
    ],
    content: [
      'Ein Browser konnte ein verlassenes Tagebuch offen aufheben und mit "Zurück" wieder zeigen. Jetzt kommt es verdeckt und gesperrt zurück.',
      'A browser could keep a journal open that had been left, and show it again by "Back". Now it comes back covered and locked.',
      'Un navegador podía guardar abierto un diario que ya se había dejado y mostrarlo con "Atrás". Ahora vuelve tapado y bloqueado.',
      "Un navigateur pouvait garder ouvert un journal quitté et le remontrer par « Retour ». Il revient maintenant caché et verrouillé.",
      'Un browser poteva tenere aperto un diario già lasciato e mostrarlo con "Indietro". Ora torna coperto e bloccato.',
    ],
    affected_versions: "0.4.8-beta.1 – 0.4.8-beta.3",
    resolved_in_version: "0.4.8-beta.4",
    cve_id: "QB-2026-01",
  },
  {
    id: 7,
    severity: "high",
    title: [
      "Sperre: Fremde Backups konnten aussperren",
      "Lock: a crafted backup could lock people out",
      "Bloqueo: una copia manipulada podía dejarte fuera",
      "Verrou : une sauvegarde piégée pouvait t'enfermer dehors",
      "Blocco: un backup manipolato poteva lasciarti fuori",
    ],
    content: [
      "Ein fremdes Backup konnte eine Wartezeit mitbringen, die das eigene Tagebuch verschloss. Backups ändern die Sperre nicht mehr.",
      "Somebody else's backup could bring a waiting time that locked you out of your own journal. Backups no longer change the lock.",
      "La copia de otra persona podía traer una espera que cerraba tu diario. Las copias ya no cambian el bloqueo.",
      "La sauvegarde de quelqu'un d'autre pouvait apporter une attente qui fermait ton journal. Les sauvegardes ne changent plus le verrou.",
      "Il backup di qualcun altro poteva portare un'attesa che chiudeva il tuo diario. I backup non cambiano più il blocco.",
    ],
    affected_versions: "0.4.8-beta.1 – 0.4.8-beta.4",
    resolved_in_version: "0.4.8-beta.5",
    cve_id: "QB-2026-02",
  },
  {
    id: 8,
    severity: "medium",
    title: [
      "Zwei Fenster überschrieben einander",
      "Two windows wrote over each other",
      "Dos ventanas se sobrescribían",
      "Deux fenêtres s'écrasaient",
      "Due finestre si sovrascrivevano",
    ],
    content: [
      "Wurde ein Eintrag in zwei Fenstern zugleich geändert, blieb nur der spätere Text. Jetzt bleiben beide.",
      "When an entry was changed in two windows at once, only the later text stayed. Now both do.",
      "Si una entrada se cambiaba en dos ventanas a la vez, solo quedaba el último texto. Ahora quedan ambos.",
      "Quand une entrée changeait dans deux fenêtres à la fois, seul le dernier texte restait. Les deux restent maintenant.",
      "Se una pagina cambiava in due finestre insieme, restava solo l'ultimo testo. Ora restano entrambi.",
    ],
    affected_versions: "0.4.8-beta.1",
    resolved_in_version: "0.4.8-beta.2",
  },
];

function inFields(name: string, [de, en, es, fr, it]: Texts) {
  const texts: Record<LanguageCode, string> = { de, en, es, fr, it };
  return Object.fromEntries(Object.entries(texts).map(([lang, text]) => [`${name}_${lang}`, text]));
}

const shown = ({ title, content, ...issue }: Issue) => ({
  ...issue,
  ...inFields("title", title),
  ...inFields("content", content),
});

export const KNOWN_ISSUE_ROUTES: Record<string, Route> = {
  "GET /known-issues": ({ query }) => {
    const areResolved = query.get("resolved") === "true";
    const issues = ISSUES.filter((issue) => Boolean(issue.resolved_in_version) === areResolved);
    return { body: { success: true, issues: issues.map(shown) } };
  },
  "GET /fixed-cves/:version": ({ params: { version } }) => {
    const fixed = ISSUES.filter((issue) => issue.cve_id && issue.resolved_in_version === version);
    const fixedCVEs = fixed.map(({ cve_id, severity, title }) => ({
      cve_id,
      severity,
      ...inFields("title", title),
    }));
    return { body: { success: true, fixedCVEs } };
  },
};
