import type { LanguageCode } from "#/lib/text";

const en = {
  title: "Kestrune",
  hint: "Find the code in Kestrune under More → Connect",
  transparency:
    "Quillaby will then pseudonymously fetch your fasting status and daily summary (steps, hours fasted).",
  placeholder: "123 456",
  connect: "Connect",
  connected: "Connected ✓",
  disconnect: "Disconnect",
  invalidCode: "Invalid code",
  connectFailed: "Connection failed",
};

/** How the fasting app is linked. */
export const KESTRUNE_LINK_TEXTS: Record<LanguageCode, typeof en> = {
  de: {
    title: "Kestrune",
    hint: "Code findest du in Kestrune unter Mehr → Verbinden",
    transparency:
      "Quillaby ruft dann pseudonym deinen Fastenstatus und die Zusammenfassung des Tages ab (Schritte, gefastete Stunden).",
    placeholder: "123 456",
    connect: "Verbinden",
    connected: "Verbunden ✓",
    disconnect: "Trennen",
    invalidCode: "Ungültiger Code",
    connectFailed: "Verbindung fehlgeschlagen",
  },
  en,
  es: {
    title: "Kestrune",
    hint: "Encuentra el código en Kestrune, en Más → Conectar",
    transparency:
      "Quillaby consultará entonces de forma seudónima tu estado de ayuno y el resumen del día (pasos, horas de ayuno).",
    placeholder: "123 456",
    connect: "Conectar",
    connected: "Conectado ✓",
    disconnect: "Desconectar",
    invalidCode: "Código no válido",
    connectFailed: "No se pudo conectar",
  },
  fr: {
    title: "Kestrune",
    hint: "Tu trouves le code dans Kestrune, sous Plus → Connecter",
    transparency:
      "Quillaby consultera alors sous pseudonyme ton statut de jeûne et le résumé du jour (pas, heures de jeûne).",
    placeholder: "123 456",
    connect: "Connecter",
    connected: "Connecté ✓",
    disconnect: "Déconnecter",
    invalidCode: "Code non valide",
    connectFailed: "La connexion a échoué",
  },
  it: {
    title: "Kestrune",
    hint: "Trovi il codice in Kestrune, in Altro → Collega",
    transparency:
      "Quillaby leggerà poi sotto pseudonimo lo stato del tuo digiuno e il riepilogo del giorno (passi, ore di digiuno).",
    placeholder: "123 456",
    connect: "Collega",
    connected: "Collegato ✓",
    disconnect: "Scollega",
    invalidCode: "Codice non valido",
    connectFailed: "Collegamento non riuscito",
  },
};
