import type { LanguageCode } from "#/lib/text";

interface NotePasswordTexts {
  title: { set: string; change: string; verify: string };
  /** What the dialog says, by what it asks for. */
  intro: { set: string; verify: string; current: string; next: string };
  submit: { set: string; verify: string; current: string; next: string };
  password: string;
  notePassword: string;
  currentPassword: string;
  newPassword: string;
  repeat: string;
  enterPassword: string;
  atLeast: string;
  enterAgain: string;
  missing: string;
  wrong: string;
  tooShort: string;
  different: string;
  locked: string;
  tooMany: string;
  opensIn: string;
  attempts: string;
}

export const NOTE_PASSWORD_TEXTS: Record<LanguageCode, NotePasswordTexts> = {
  de: {
    title: { set: "Notiz-Passwort festlegen", change: "Notiz-Passwort ändern", verify: "Notiz entsperren" },
    intro: {
      set: "Diese Notiz erhält einen zusätzlichen Passwortschutz. Du musst dieses Passwort eingeben, bevor du die Notiz öffnen kannst.",
      verify: "Diese Notiz ist zusätzlich geschützt. Gib das Notiz-Passwort ein, um sie zu öffnen.",
      current: "Bitte gib das aktuelle Notiz-Passwort ein, um es zu ändern.",
      next: "Gib ein neues Passwort für diese Notiz ein.",
    },
    submit: {
      set: "Passwort festlegen",
      verify: "Entsperren",
      current: "Bestätigen",
      next: "Passwort ändern",
    },
    password: "Passwort",
    notePassword: "Notiz-Passwort",
    currentPassword: "Aktuelles Passwort",
    newPassword: "Neues Passwort",
    repeat: "Passwort bestätigen",
    enterPassword: "Passwort eingeben",
    atLeast: "Mindestens 4 Zeichen",
    enterAgain: "Passwort wiederholen",
    missing: "Bitte Passwort eingeben",
    wrong: "Passwort ist falsch",
    tooShort: "Passwort muss mindestens 4 Zeichen lang sein",
    different: "Passwörter stimmen nicht überein",
    locked: "Safe gesperrt",
    tooMany: "Zu viele fehlgeschlagene Versuche ({count})",
    opensIn: "Entsperrung möglich in: ",
    attempts: "⚠️ Fehlversuche: {count}/3 - Nach 3 Versuchen wird der Safe gesperrt",
  },
  en: {
    title: { set: "Set note password", change: "Change note password", verify: "Unlock note" },
    intro: {
      set: "This note gets a password of its own. You will need it to open the note.",
      verify: "This note has extra protection. Enter its password to open it.",
      current: "Enter the current note password to change it.",
      next: "Enter a new password for this note.",
    },
    submit: { set: "Set password", verify: "Unlock", current: "Confirm", next: "Change password" },
    password: "Password",
    notePassword: "Note password",
    currentPassword: "Current password",
    newPassword: "New password",
    repeat: "Confirm password",
    enterPassword: "Enter password",
    atLeast: "At least 4 characters",
    enterAgain: "Repeat password",
    missing: "Please enter the password",
    wrong: "Wrong password",
    tooShort: "The password needs at least 4 characters",
    different: "The passwords don't match",
    locked: "Safe locked",
    tooMany: "Too many failed attempts ({count})",
    opensIn: "Unlocks in: ",
    attempts: "⚠️ Failed attempts: {count}/3 - after 3 attempts the Safe is locked",
  },
  es: {
    title: {
      set: "Poner contraseña a la nota",
      change: "Cambiar contraseña de la nota",
      verify: "Desbloquear nota",
    },
    intro: {
      set: "Esta nota tendrá una contraseña propia. La necesitarás para abrir la nota.",
      verify: "Esta nota tiene protección adicional. Introduce su contraseña para abrirla.",
      current: "Introduce la contraseña actual de la nota para cambiarla.",
      next: "Introduce una contraseña nueva para esta nota.",
    },
    submit: {
      set: "Guardar contraseña",
      verify: "Desbloquear",
      current: "Confirmar",
      next: "Cambiar contraseña",
    },
    password: "Contraseña",
    notePassword: "Contraseña de la nota",
    currentPassword: "Contraseña actual",
    newPassword: "Contraseña nueva",
    repeat: "Confirmar contraseña",
    enterPassword: "Introduce la contraseña",
    atLeast: "Al menos 4 caracteres",
    enterAgain: "Repite la contraseña",
    missing: "Introduce la contraseña",
    wrong: "Contraseña incorrecta",
    tooShort: "La contraseña necesita al menos 4 caracteres",
    different: "Las contraseñas no coinciden",
    locked: "Caja fuerte bloqueada",
    tooMany: "Demasiados intentos fallidos ({count})",
    opensIn: "Se desbloquea en: ",
    attempts: "⚠️ Intentos fallidos: {count}/3 - tras 3 intentos se bloquea la caja fuerte",
  },
  fr: {
    title: {
      set: "Définir le mot de passe de la note",
      change: "Changer le mot de passe de la note",
      verify: "Déverrouiller la note",
    },
    intro: {
      set: "Cette note aura son propre mot de passe. Il sera demandé pour l'ouvrir.",
      verify: "Cette note est protégée en plus. Saisis son mot de passe pour l'ouvrir.",
      current: "Saisis le mot de passe actuel de la note pour le changer.",
      next: "Saisis un nouveau mot de passe pour cette note.",
    },
    submit: {
      set: "Définir le mot de passe",
      verify: "Déverrouiller",
      current: "Confirmer",
      next: "Changer le mot de passe",
    },
    password: "Mot de passe",
    notePassword: "Mot de passe de la note",
    currentPassword: "Mot de passe actuel",
    newPassword: "Nouveau mot de passe",
    repeat: "Confirmer le mot de passe",
    enterPassword: "Saisir le mot de passe",
    atLeast: "Au moins 4 caractères",
    enterAgain: "Répéter le mot de passe",
    missing: "Saisis le mot de passe",
    wrong: "Mot de passe incorrect",
    tooShort: "Il faut au moins 4 caractères",
    different: "Les mots de passe ne correspondent pas",
    locked: "Coffre-fort verrouillé",
    tooMany: "Trop de tentatives échouées ({count})",
    opensIn: "Déverrouillage possible dans : ",
    attempts: "⚠️ Tentatives échouées : {count}/3 - après 3 tentatives, le coffre-fort se verrouille",
  },
  it: {
    title: {
      set: "Imposta la password della nota",
      change: "Cambia la password della nota",
      verify: "Sblocca la nota",
    },
    intro: {
      set: "Questa nota avrà una password tutta sua. Servirà per aprirla.",
      verify: "Questa nota ha una protezione in più. Inserisci la sua password per aprirla.",
      current: "Inserisci la password attuale della nota per cambiarla.",
      next: "Inserisci una nuova password per questa nota.",
    },
    submit: {
      set: "Imposta password",
      verify: "Sblocca",
      current: "Conferma",
      next: "Cambia password",
    },
    password: "Password",
    notePassword: "Password della nota",
    currentPassword: "Password attuale",
    newPassword: "Nuova password",
    repeat: "Conferma password",
    enterPassword: "Inserisci la password",
    atLeast: "Almeno 4 caratteri",
    enterAgain: "Ripeti la password",
    missing: "Inserisci la password",
    wrong: "Password errata",
    tooShort: "La password deve avere almeno 4 caratteri",
    different: "Le password non coincidono",
    locked: "Cassaforte bloccata",
    tooMany: "Troppi tentativi falliti ({count})",
    opensIn: "Sblocco possibile tra: ",
    attempts: "⚠️ Tentativi falliti: {count}/3 - dopo 3 tentativi la cassaforte si blocca",
  },
};
