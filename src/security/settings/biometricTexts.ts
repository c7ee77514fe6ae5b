import { pick } from "#/lib/text";

/** "{kind}" is the device's way to know its owner. */
const TEXTS = {
  de: {
    title: "{kind}",
    desc: "Schnelles Entsperren mit {kind}. Speichert dein Passwort sicher im Schlüsselbund.",
    notAvailable: "{kind} ist nicht verfügbar",
    enableSuccess: "{kind} aktiviert!",
    disableSuccess: "{kind} deaktiviert",
    error: "Fehler",
    loading: "Lädt...",
  },
  en: {
    title: "{kind}",
    desc: "Quick unlock with {kind}. Stores your password securely in the keychain.",
    notAvailable: "{kind} not available",
    enableSuccess: "{kind} enabled!",
    disableSuccess: "{kind} disabled",
    error: "Error",
    loading: "Loading...",
  },
  es: {
    title: "{kind}",
    desc: "Desbloqueo rápido con {kind}. Guarda tu contraseña de forma segura en el llavero.",
    notAvailable: "{kind} no disponible",
    enableSuccess: "¡Desbloqueo con {kind} activado!",
    disableSuccess: "Desbloqueo con {kind} desactivado",
    error: "Error",
    loading: "Cargando...",
  },
  fr: {
    title: "{kind}",
    desc: "Déverrouillage rapide avec {kind}. Ton mot de passe est gardé en sécurité dans le trousseau.",
    notAvailable: "{kind} n'est pas disponible",
    enableSuccess: "Déverrouillage avec {kind} activé !",
    disableSuccess: "Déverrouillage avec {kind} désactivé",
    error: "Erreur",
    loading: "Chargement...",
  },
  it: {
    title: "{kind}",
    desc: "Sblocco rapido con {kind}. La tua password è custodita al sicuro nel portachiavi.",
    notAvailable: "{kind} non disponibile",
    enableSuccess: "Sblocco con {kind} attivato!",
    disableSuccess: "Sblocco con {kind} disattivato",
    error: "Errore",
    loading: "Caricamento...",
  },
};

const GENERIC = { de: "Biometrie", en: "Biometrics", es: "Biometría", fr: "Biométrie", it: "Biometria" };

export function biometricLabel(lang: string, biometryType: string): string {
  if (biometryType === "faceid") return "Face ID";
  return biometryType === "biometric" ? pick(lang, GENERIC) : "Touch ID";
}

export function biometricTexts(lang: string, kind: string): (typeof TEXTS)["en"] {
  const texts = Object.entries(pick(lang, TEXTS)).map(([key, text]) => [key, text.replace("{kind}", kind)]);
  return Object.fromEntries(texts) as (typeof TEXTS)["en"];
}
