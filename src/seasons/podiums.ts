import { readStoredJson } from "#/lib/storage";

/** A place won in a season that is over, as the online service tells it. */
export interface SeasonPodium {
  rank: number;
  season_id: string | number;
  name_de?: string;
  name_en?: string;
  name_es?: string;
}

const isPodium = (value: unknown): value is SeasonPodium => {
  const { rank, name_de, name_en, name_es } = (value ?? {}) as Record<string, unknown>;
  return (
    typeof rank === "number" && [name_de, name_en, name_es].every((name) => typeof (name ?? "") === "string")
  );
};

/** The places that this device knows of. "quillaby:season-podiums" tells when they change. */
export function readSeasonPodiums(): SeasonPodium[] {
  const stored = readStoredJson<unknown>("quillaby_season_podiums", []);
  return Array.isArray(stored) ? stored.filter(isPodium) : [];
}

/** The first three places are an achievement each. */
export const podiumAchievement = ({ rank }: SeasonPodium): string | undefined =>
  [1, 2, 3].includes(rank) ? `season_rank_${rank}` : undefined;

/** Seasons have names in three languages. */
export function getLocalizedSeasonName(
  { name_de = "", name_en = "", name_es = "" }: Pick<SeasonPodium, "name_de" | "name_en" | "name_es">,
  lang: string,
): string {
  if (lang === "de") return name_de || name_en;
  if (lang === "es") return name_es || name_en;
  return name_en || name_de;
}
