import type { LanguageCode } from "#/lib/text";

interface SafeSettingsTexts {
  passwordMissing: string;
  setFailed: string;
  changeFailed: string;
  notStored: string;
  /** {count} notes that no key opens. */
  stayed: string;
  codesGone: string;
  titlesOnly: string;
  disableSecondFactor: string;
  secondFactorOff: string;
  secondFactorOffFailed: string;
  secondFactorOn: string;
  /** Nobody makes codes unasked. */
  withoutAuthenticator: string;
  setupFailed: string;
  codeWrong: string;
  codeFailed: string;
  saveCodes: string;
  usedOnce: string;
  copied: string;
  codesSaved: string;
  codesFailed: string;
}

export const SAFE_SETTINGS_TEXTS: Record<LanguageCode, SafeSettingsTexts> = {
  de: {
    passwordMissing: "Bitte gib dein aktuelles Passwort ein, um den Schutz auszuschalten",
    setFailed: "Das Passwort konnte nicht gesetzt werden",
    changeFailed:
      "Nicht alle Notizen konnten neu verschlüsselt werden. Der Schutz bleibt an, keine Notiz geht verloren. Beim nächsten Entsperren geht es weiter.",
    notStored: "Die Einstellung konnte nicht gespeichert werden",
    stayed:
      "Nicht geöffnete Notizen: {count}. Sie bleiben, wie sie sind. Schalte den Schutz mit ihrem früheren Passwort ein, um sie wieder zu öffnen.",
    codesGone: "Deine alten Backup-Codes gelten nicht mehr. Erstelle unten neue.",
    titlesOnly:
      "Der Backup-Code konnte dein Passwort nicht zurückgeben. Du siehst nur die Titel, bis du ein neues Passwort setzt. Ältere Notizen öffnen sich nur mit ihrem früheren Passwort.",
    disableSecondFactor: "2FA wirklich ausschalten?",
    secondFactorOff: "2FA ausgeschaltet",
    secondFactorOffFailed: "2FA konnte nicht ausgeschaltet werden",
    secondFactorOn: "2FA eingeschaltet",
    withoutAuthenticator: "Ohne deine Authenticator-App öffnen nur die Backup-Codes unten den Safe.",
    setupFailed: "2FA konnte nicht eingerichtet werden",
    codeWrong: "Ungültiger Code. Bitte versuche es noch einmal.",
    codeFailed: "Der 2FA-Code konnte nicht geprüft werden",
    saveCodes: "Sichere diese Codes jetzt!",
    usedOnce: "Bewahre sie gut auf. Jeder Code gilt nur einmal.",
    copied: "Code {n} kopiert!",
    codesSaved: "Ich habe meine Codes gesichert",
    codesFailed: "Die Backup-Codes konnten nicht erstellt werden",
  },
  en: {
    passwordMissing: "Please enter your current password to disable protection",
    setFailed: "Failed to set password",
    changeFailed:
      "Not every note could be encrypted anew. Protection stays on and no note is lost. It continues at the next unlock.",
    notStored: "The setting couldn't be saved",
    stayed:
      "Notes that didn't open: {count}. They stay as they are. Switch protection on with their earlier password to open them again.",
    codesGone: "Your old backup codes no longer work. Make new ones below.",
    titlesOnly:
      "The backup code couldn't give your password back. You see only titles until you set a new password. Older notes open only with their earlier password.",
    disableSecondFactor: "Are you sure you want to disable 2FA?",
    secondFactorOff: "2FA disabled",
    secondFactorOffFailed: "Failed to disable 2FA",
    secondFactorOn: "2FA enabled successfully",
    withoutAuthenticator: "Without your authenticator app, only the backup codes below open the Safe.",
    setupFailed: "Failed to setup 2FA",
    codeWrong: "Invalid code. Please try again.",
    codeFailed: "Failed to verify 2FA code",
    saveCodes: "Save these codes now!",
    usedOnce: "Store them securely. Each code can only be used once.",
    copied: "Code {n} copied!",
    codesSaved: "I've Saved My Codes",
    codesFailed: "Failed to generate backup codes",
  },
  es: {
    passwordMissing: "Escribe tu contraseña actual para desactivar la protección",
    setFailed: "No se pudo guardar la contraseña",
    changeFailed:
      "No se pudieron cifrar de nuevo todas las notas. La protección sigue activa y no se pierde ninguna. Continuará al desbloquear la próxima vez.",
    notStored: "No se pudo guardar el ajuste",
    stayed:
      "Notas que no se abrieron: {count}. Se quedan como están. Activa la protección con su contraseña anterior para volver a abrirlas.",
    codesGone: "Tus códigos de respaldo anteriores ya no sirven. Genera otros abajo.",
    titlesOnly:
      "El código de respaldo no pudo devolver tu contraseña. Solo verás los títulos hasta que pongas una nueva. Las notas antiguas solo se abren con su contraseña anterior.",
    disableSecondFactor: "¿Seguro que quieres desactivar la 2FA?",
    secondFactorOff: "2FA desactivada",
    secondFactorOffFailed: "No se pudo desactivar la 2FA",
    secondFactorOn: "2FA activada",
    withoutAuthenticator:
      "Sin tu app de autenticación, solo los códigos de respaldo de abajo abren la caja fuerte.",
    setupFailed: "No se pudo configurar la 2FA",
    codeWrong: "Código no válido. Inténtalo de nuevo.",
    codeFailed: "No se pudo verificar el código 2FA",
    saveCodes: "¡Guarda estos códigos ahora!",
    usedOnce: "Guárdalos bien. Cada código sirve una sola vez.",
    copied: "¡Código {n} copiado!",
    codesSaved: "Ya he guardado mis códigos",
    codesFailed: "No se pudieron generar los códigos",
  },
  fr: {
    passwordMissing: "Saisis ton mot de passe actuel pour désactiver la protection",
    setFailed: "Le mot de passe n'a pas pu être défini",
    changeFailed:
      "Toutes les notes n'ont pas pu être chiffrées à nouveau. La protection reste active et aucune note n'est perdue. La suite se fera au prochain déverrouillage.",
    notStored: "Le réglage n'a pas pu être enregistré",
    stayed:
      "Notes qui ne se sont pas ouvertes : {count}. Elles restent telles quelles. Active la protection avec leur ancien mot de passe pour les rouvrir.",
    codesGone: "Tes anciens codes de secours ne sont plus valables. Génères-en de nouveaux ci-dessous.",
    titlesOnly:
      "Le code de secours n'a pas pu rendre ton mot de passe. Tu ne vois que les titres jusqu'à ce que tu en définisses un nouveau. Les anciennes notes ne s'ouvrent qu'avec leur ancien mot de passe.",
    disableSecondFactor: "Vraiment désactiver la 2FA ?",
    secondFactorOff: "2FA désactivée",
    secondFactorOffFailed: "La 2FA n'a pas pu être désactivée",
    secondFactorOn: "2FA activée",
    withoutAuthenticator:
      "Sans ton application d'authentification, seuls les codes de secours ci-dessous ouvrent le coffre-fort.",
    setupFailed: "La 2FA n'a pas pu être configurée",
    codeWrong: "Code non valide. Réessaie.",
    codeFailed: "Le code 2FA n'a pas pu être vérifié",
    saveCodes: "Note ces codes maintenant !",
    usedOnce: "Garde-les en lieu sûr. Chaque code ne sert qu'une fois.",
    copied: "Code {n} copié !",
    codesSaved: "J'ai noté mes codes",
    codesFailed: "Les codes de secours n'ont pas pu être générés",
  },
  it: {
    passwordMissing: "Inserisci la password attuale per disattivare la protezione",
    setFailed: "Impossibile impostare la password",
    changeFailed:
      "Non tutte le note sono state cifrate di nuovo. La protezione resta attiva e nessuna nota va persa. Si continua al prossimo sblocco.",
    notStored: "Impossibile salvare l'impostazione",
    stayed:
      "Note che non si sono aperte: {count}. Restano come sono. Attiva la protezione con la loro vecchia password per riaprirle.",
    codesGone: "I vecchi codici di riserva non valgono più. Creane di nuovi qui sotto.",
    titlesOnly:
      "Il codice di riserva non ha potuto restituire la password. Vedi solo i titoli finché non ne imposti una nuova. Le note più vecchie si aprono solo con la loro vecchia password.",
    disableSecondFactor: "Vuoi davvero disattivare la 2FA?",
    secondFactorOff: "2FA disattivata",
    secondFactorOffFailed: "Impossibile disattivare la 2FA",
    secondFactorOn: "2FA attivata",
    withoutAuthenticator:
      "Senza la tua app di autenticazione, solo i codici di riserva qui sotto aprono la cassaforte.",
    setupFailed: "Impossibile configurare la 2FA",
    codeWrong: "Codice non valido. Riprova.",
    codeFailed: "Impossibile verificare il codice 2FA",
    saveCodes: "Salva subito questi codici!",
    usedOnce: "Conservali al sicuro. Ogni codice vale una sola volta.",
    copied: "Codice {n} copiato!",
    codesSaved: "Ho salvato i miei codici",
    codesFailed: "Impossibile generare i codici di riserva",
  },
};
