/** What `verifyPassword` and `restoreWithPassword` answer to a file that only a desktop can read. */
export const DESKTOP_BACKUP = "DESKTOP_BACKUP";

/** What to do then, for whoever shows that answer. */
export const DESKTOP_BACKUP_TEXTS = {
  de: 'Das ist ein Desktop-Backup. Bitte nutze am Desktop „Mobile Export" und importiere diese Datei.',
  en: 'This is a desktop backup. Please use "Mobile Export" on desktop and import that file instead.',
  es: "Esta es una copia de escritorio. Usa «Exportación móvil» en el escritorio e importa ese archivo.",
  fr: "C'est une sauvegarde de bureau. Utilise « Export mobile » sur l'ordinateur et importe ce fichier.",
  it: "Questo è un backup del desktop. Usa «Esportazione mobile» sul desktop e importa quel file.",
};
