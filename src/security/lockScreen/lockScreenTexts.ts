/** The lock screen's own small texts; the rest comes from the shared table's "login". */
export const LOCK_SCREEN_TEXTS = {
  de: {
    showPassword: "Passwort anzeigen",
    useBackupCode: "Backup-Code verwenden",
    backupCode: "Backup-Code",
    useAuthenticator: "Code aus der Authenticator-App verwenden",
    oneTimeCode: "6-stelliger Code",
  },
  en: {
    showPassword: "Show password",
    useBackupCode: "Use a backup code",
    backupCode: "Backup code",
    useAuthenticator: "Use the code from your authenticator app",
    oneTimeCode: "6-digit code",
  },
  es: {
    showPassword: "Mostrar contraseña",
    useBackupCode: "Usar un código de respaldo",
    backupCode: "Código de respaldo",
    useAuthenticator: "Usar el código de la app de autenticación",
    oneTimeCode: "Código de 6 dígitos",
  },
  fr: {
    showPassword: "Afficher le mot de passe",
    useBackupCode: "Utiliser un code de secours",
    backupCode: "Code de secours",
    useAuthenticator: "Utiliser le code de l’application d’authentification",
    oneTimeCode: "Code à 6 chiffres",
  },
  it: {
    showPassword: "Mostra la password",
    useBackupCode: "Usa un codice di backup",
    backupCode: "Codice di backup",
    useAuthenticator: "Usa il codice dell’app di autenticazione",
    oneTimeCode: "Codice a 6 cifre",
  },
};
