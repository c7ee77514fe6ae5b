import type { LanguageCode } from "#/lib/text";

export interface LeaderboardCountry {
  /** ISO 3166-1, two capitals. */
  code: string;
  name: Record<LanguageCode, string>;
}

/** A country with its name in German, English, Spanish, French and Italian. */
export const country = (
  code: string,
  de: string,
  en: string,
  es: string,
  fr: string,
  it: string,
): LeaderboardCountry => ({
  code,
  name: { de, en, es, fr, it },
});

/** The countries that an account can join the board from, in the order in which they are offered. */
export const LEADERBOARD_COUNTRIES: readonly LeaderboardCountry[] = [
  country("DE", "Deutschland", "Germany", "Alemania", "Allemagne", "Germania"),
  country("AT", "Österreich", "Austria", "Austria", "Autriche", "Austria"),
  country("CH", "Schweiz", "Switzerland", "Suiza", "Suisse", "Svizzera"),
  country("US", "USA", "USA", "EE.UU.", "États-Unis", "USA"),
  country("GB", "Großbritannien", "United Kingdom", "Reino Unido", "Royaume-Uni", "Regno Unito"),
  country("FR", "Frankreich", "France", "Francia", "France", "Francia"),
  country("ES", "Spanien", "Spain", "España", "Espagne", "Spagna"),
  country("IT", "Italien", "Italy", "Italia", "Italie", "Italia"),
  country("NL", "Niederlande", "Netherlands", "Países Bajos", "Pays-Bas", "Paesi Bassi"),
  country("BE", "Belgien", "Belgium", "Bélgica", "Belgique", "Belgio"),
];

/** From a capital letter to the sign that makes half a flag. */
const TO_FLAG_SIGN = 127_397;

export function countryFlagEmoji(code?: string): string {
  if (code?.length !== 2) return "🌍";
  const capitals = code.toUpperCase();
  return String.fromCodePoint(capitals.charCodeAt(0) + TO_FLAG_SIGN, capitals.charCodeAt(1) + TO_FLAG_SIGN);
}
