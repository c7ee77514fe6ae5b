import type { LanguageCode } from "#/lib/text";

interface UnlockTexts {
  secondFactor: string;
  enterCode: string;
  verify: string;
  back: string;
  useBackupCode: string;
  usePassword: string;
  backupCode: string;
  backupCodeWrong: string;
  codeWrong: string;
  codeFailed: string;
}

export const UNLOCK_TEXTS: Record<LanguageCode, UnlockTexts> = {
  de: {
    secondFactor: "Zwei-Faktor-Authentifizierung",
    enterCode: "Gib deinen 6-stelligen 2FA-Code ein",
    verify: "Prüfen",
    back: "Zurück zur Anmeldung",
    useBackupCode: "Backup-Code verwenden",
    usePassword: "Stattdessen Passwort verwenden",
    backupCode: "10-stelligen Backup-Code eingeben",
    backupCodeWrong: "Backup-Code ungültig oder schon verwendet",
    codeWrong: "Ungültiger 2FA-Code",
    codeFailed: "Der 2FA-Code konnte nicht geprüft werden",
  },
  en: {
    secondFactor: "Two-Factor Authentication",
    enterCode: "Enter your 6-digit 2FA code",
    verify: "Verify",
    back: "Back to Login",
    useBackupCode: "Use Backup Code",
    usePassword: "Use Password Instead",
    backupCode: "Enter 10-digit backup code",
    backupCodeWrong: "Invalid or already used backup code",
    codeWrong: "Invalid 2FA code",
    codeFailed: "Error verifying 2FA code",
  },
  es: {
    secondFactor: "Verificación en dos pasos",
    enterCode: "Introduce tu código 2FA de 6 dígitos",
    verify: "Verificar",
    back: "Volver al acceso",
    useBackupCode: "Usar un código de respaldo",
    usePassword: "Usar la contraseña",
    backupCode: "Código de respaldo de 10 dígitos",
    backupCodeWrong: "Código de respaldo no válido o ya usado",
    codeWrong: "Código 2FA no válido",
    codeFailed: "No se pudo verificar el código 2FA",
  },
  fr: {
    secondFactor: "Double authentification",
    enterCode: "Saisis ton code 2FA à 6 chiffres",
    verify: "Vérifier",
    back: "Retour à la connexion",
    useBackupCode: "Utiliser un code de secours",
    usePassword: "Utiliser plutôt le mot de passe",
    backupCode: "Code de secours à 10 chiffres",
    backupCodeWrong: "Code de secours non valide ou déjà utilisé",
    codeWrong: "Code 2FA non valide",
    codeFailed: "Le code 2FA n'a pas pu être vérifié",
  },
  it: {
    secondFactor: "Verifica in due passaggi",
    enterCode: "Inserisci il tuo codice 2FA a 6 cifre",
    verify: "Verifica",
    back: "Torna all'accesso",
    useBackupCode: "Usa un codice di riserva",
    usePassword: "Usa la password",
    backupCode: "Codice di riserva a 10 cifre",
    backupCodeWrong: "Codice di riserva non valido o già usato",
    codeWrong: "Codice 2FA non valido",
    codeFailed: "Impossibile verificare il codice 2FA",
  },
};
