import { country, LEADERBOARD_COUNTRIES, type LeaderboardCountry } from "#/account/leaderboardCountries";
import { pick } from "#/lib/text";

/** Everywhere that somebody can join the boards from, in the order in which it is offered. */
export const REGISTRATION_COUNTRIES: readonly LeaderboardCountry[] = [
  ...LEADERBOARD_COUNTRIES,
  country("PL", "Polen", "Poland", "Polonia", "Pologne", "Polonia"),
  country("CZ", "Tschechien", "Czech Republic", "Chequia", "Tchéquie", "Cechia"),
  country("SE", "Schweden", "Sweden", "Suecia", "Suède", "Svezia"),
  country("NO", "Norwegen", "Norway", "Noruega", "Norvège", "Norvegia"),
  country("DK", "Dänemark", "Denmark", "Dinamarca", "Danemark", "Danimarca"),
  country("FI", "Finnland", "Finland", "Finlandia", "Finlande", "Finlandia"),
  country("PT", "Portugal", "Portugal", "Portugal", "Portugal", "Portogallo"),
  country("IE", "Irland", "Ireland", "Irlanda", "Irlande", "Irlanda"),
  country("AU", "Australien", "Australia", "Australia", "Australie", "Australia"),
  country("CA", "Kanada", "Canada", "Canadá", "Canada", "Canada"),
  country("BR", "Brasilien", "Brazil", "Brasil", "Brésil", "Brasile"),
  country("MX", "Mexiko", "Mexico", "México", "Mexique", "Messico"),
  country("JP", "Japan", "Japan", "Japón", "Japon", "Giappone"),
  country("KR", "Südkorea", "South Korea", "Corea del Sur", "Corée du Sud", "Corea del Sud"),
  country("IN", "Indien", "India", "India", "Inde", "India"),
];

/** A country's name as the reader writes it; an unknown one keeps its code. */
export function countryName(code: string, lang: string): string {
  const known = REGISTRATION_COUNTRIES.find((one) => one.code === code);
  return known ? pick(lang, known.name) : code;
}
