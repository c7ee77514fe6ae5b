/** The lock screen's own small texts; the rest comes from the shared table's "login". */
export const LOCK_SCREEN_TEXTS = {
  de: {
    showPassword: "Passwort anzeigen",
    cannotStore:
      "Hier lässt sich nichts speichern. Vielleicht ist das ein privates Fenster, oder das Gerät ist voll.",
    useBackupCode: "Backup-Code verwenden",
    backupCode: "Backup-Code",
    useAuthenticator: "Code aus der Authenticator-App verwenden",
    oneTimeCode: "6-stelliger Code",
    patternGrid: "Muster zeichnen: Die Tasten 1 bis 9 verbinden Punkte, Enter schließt ab, Escape löscht",
  },
  en: {
    showPassword: "Show password",
    cannotStore: "Nothing can be stored here. Perhaps this is a private window, or the device is full.",
    useBackupCode: "Use a backup code",
    backupCode: "Backup code",
    useAuthenticator: "Use the code from your authenticator app",
    oneTimeCode: "6-digit code",
    patternGrid: "Draw a pattern: the keys 1 to 9 join points, Enter finishes, Escape clears",
  },
  es: {
    showPassword: "Mostrar contraseña",
    cannotStore:
      "Aquí no se puede guardar nada. Puede que sea una ventana privada o que el dispositivo esté lleno.",
    useBackupCode: "Usar un código de respaldo",
    backupCode: "Código de respaldo",
    useAuthenticator: "Usar el código de la app de autenticación",
    oneTimeCode: "Código de 6 dígitos",
    patternGrid: "Dibuja un patrón: las teclas 1 a 9 unen puntos, Intro termina, Escape borra",
  },
  fr: {
    showPassword: "Afficher le mot de passe",
    cannotStore:
      "Rien ne peut être enregistré ici. C'est peut-être une fenêtre privée, ou l'appareil est plein.",
    useBackupCode: "Utiliser un code de secours",
    backupCode: "Code de secours",
    useAuthenticator: "Utiliser le code de l'application d'authentification",
    oneTimeCode: "Code à 6 chiffres",
    patternGrid: "Dessiner un schéma : les touches 1 à 9 relient les points, Entrée termine, Échap efface",
  },
  it: {
    showPassword: "Mostra la password",
    cannotStore: "Qui non si può salvare nulla. Forse è una finestra privata, o il dispositivo è pieno.",
    useBackupCode: "Usa un codice di riserva",
    backupCode: "Codice di riserva",
    useAuthenticator: "Usa il codice dell'app di autenticazione",
    oneTimeCode: "Codice a 6 cifre",
    patternGrid: "Disegna una sequenza: i tasti da 1 a 9 uniscono i punti, Invio conclude, Esc cancella",
  },
};
