import type { LanguageCode } from "#/lib/text";

interface LockoutTexts {
  locked: string;
  lockedDesc: string;
  attemptsWarning: (failures: number) => string;
}

export const LOCKOUT_TEXTS: Record<LanguageCode, LockoutTexts> = {
  de: {
    locked: "Login gesperrt",
    lockedDesc: "Zu viele Fehlversuche. Bitte warte:",
    attemptsWarning: (failures) => `${failures} Fehlversuche`,
  },
  en: {
    locked: "Login locked",
    lockedDesc: "Too many failed attempts. Please wait:",
    attemptsWarning: (failures) => `${failures} failed attempts`,
  },
  es: {
    locked: "Login bloqueado",
    lockedDesc: "Demasiados intentos fallidos. Por favor espera:",
    attemptsWarning: (failures) => `${failures} intentos fallidos`,
  },
  fr: {
    locked: "Connexion verrouillée",
    lockedDesc: "Trop de tentatives échouées. Veuillez patienter:",
    attemptsWarning: (failures) => `${failures} tentatives échouées`,
  },
  it: {
    locked: "Login bloccato",
    lockedDesc: "Troppi tentativi falliti. Attendere:",
    attemptsWarning: (failures) => `${failures} tentativi falliti`,
  },
};
