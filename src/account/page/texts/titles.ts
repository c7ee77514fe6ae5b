/** Names the dialog before its other texts have come. */
export const ACCOUNT_TITLES = {
  de: "Benutzerkonto",
  en: "User Account",
  es: "Cuenta de usuario",
  fr: "Compte utilisateur",
  it: "Account utente",
};
