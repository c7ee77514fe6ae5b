import type { LanguageCode } from "#/lib/text";

/** The first two stand on the lock screen itself, the rest in the dialog. */
interface BackupImportTexts {
  import: string;
  error: string;
  importTitle: string;
  passwordPlaceholder: string;
  enterPassword: string;
  cancel: string;
  confirm: string;
  success: string;
  invalidPassword: string;
  metadata: string;
  createdAt: string;
  appVersion: string;
  mediaFiles: string;
  warning: string;
  restarting: string;
  phases: Partial<Record<string, string>>;
}

export const BACKUP_IMPORT_TEXTS: Record<LanguageCode, BackupImportTexts> = {
  de: {
    import: "Importieren",
    error: "Importfehler",
    importTitle: "Backup wiederherstellen",
    passwordPlaceholder: "Passwort eingeben",
    enterPassword: "Gib das Passwort ein, mit dem dieses Backup erstellt wurde:",
    cancel: "Abbrechen",
    confirm: "Bestätigen",
    success: "Datenbank importiert!",
    invalidPassword: "Falsches Passwort",
    metadata: "Backup-Info",
    createdAt: "Erstellt",
    appVersion: "App-Version",
    mediaFiles: "Mediendateien",
    warning: "Nach dem Import musst du ein neues Passwort festlegen.",
    restarting: "Neustart der App in",
    phases: {
      reading: "Backup wird gelesen...",
      decrypting: "Wird entschlüsselt...",
      extracting: "Wird entpackt...",
    },
  },
  en: {
    import: "Import",
    error: "Import error",
    importTitle: "Restore Backup",
    passwordPlaceholder: "Enter password",
    enterPassword: "Enter the password used to create this backup:",
    cancel: "Cancel",
    confirm: "Confirm",
    success: "Database imported!",
    invalidPassword: "Invalid password",
    metadata: "Backup Info",
    createdAt: "Created",
    appVersion: "App Version",
    mediaFiles: "Media files",
    warning: "After import, you will need to set a new password.",
    restarting: "App will restart in",
    phases: { reading: "Reading backup...", decrypting: "Decrypting...", extracting: "Extracting..." },
  },
  es: {
    import: "Importar",
    error: "Error de importación",
    importTitle: "Restaurar copia de seguridad",
    passwordPlaceholder: "Introduce la contraseña",
    enterPassword: "Introduce la contraseña con la que se creó esta copia de seguridad:",
    cancel: "Cancelar",
    confirm: "Confirmar",
    success: "¡Base de datos importada!",
    invalidPassword: "Contraseña incorrecta",
    metadata: "Información de la copia",
    createdAt: "Creada",
    appVersion: "Versión de la app",
    mediaFiles: "Archivos multimedia",
    warning: "Después de importar tendrás que establecer una nueva contraseña.",
    restarting: "La app se reiniciará en",
    phases: {
      reading: "Leyendo la copia de seguridad...",
      decrypting: "Descifrando...",
      extracting: "Extrayendo...",
    },
  },
  fr: {
    import: "Importer",
    error: "Erreur d'importation",
    importTitle: "Restaurer une sauvegarde",
    passwordPlaceholder: "Saisis le mot de passe",
    enterPassword: "Saisis le mot de passe utilisé pour créer cette sauvegarde :",
    cancel: "Annuler",
    confirm: "Confirmer",
    success: "Base de données importée !",
    invalidPassword: "Mot de passe incorrect",
    metadata: "Infos de la sauvegarde",
    createdAt: "Créée",
    appVersion: "Version de l'app",
    mediaFiles: "Fichiers multimédias",
    warning: "Après l'importation, tu devras définir un nouveau mot de passe.",
    restarting: "L'app redémarre dans",
    phases: {
      reading: "Lecture de la sauvegarde...",
      decrypting: "Déchiffrement...",
      extracting: "Extraction...",
    },
  },
  it: {
    import: "Importa",
    error: "Errore di importazione",
    importTitle: "Ripristina backup",
    passwordPlaceholder: "Inserisci la password",
    enterPassword: "Inserisci la password con cui è stato creato questo backup:",
    cancel: "Annulla",
    confirm: "Conferma",
    success: "Database importato!",
    invalidPassword: "Password errata",
    metadata: "Informazioni sul backup",
    createdAt: "Creato",
    appVersion: "Versione dell'app",
    mediaFiles: "File multimediali",
    warning: "Dopo l'importazione dovrai impostare una nuova password.",
    restarting: "L'app si riavvierà tra",
    phases: {
      reading: "Lettura del backup...",
      decrypting: "Decifratura...",
      extracting: "Estrazione...",
    },
  },
};
