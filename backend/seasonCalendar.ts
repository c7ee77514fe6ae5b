import { localDayKey } from "../src/lib/dates";

/** Four seasons a year, one after the other. Nobody has to begin or end them. */

type Texts = readonly [de: string, en: string, es: string];

interface SeasonTheme {
  key: string;
  /** 0 is January. */
  firstMonth: number;
  name: Texts;
  titles: { mid: Texts; final: Texts };
  avatarItem: string;
}

const THEMES: SeasonTheme[] = [
  {
    key: "winter",
    firstMonth: 11,
    name: ["Winterlicht", "Winter Light", "Luz de invierno"],
    titles: {
      mid: ["Winterfunke", "Winter Spark", "Chispa de invierno"],
      final: ["Winterstern", "Winter Star", "Estrella de invierno"],
    },
    avatarItem: "fireworks",
  },
  {
    key: "spring",
    firstMonth: 2,
    name: ["Frühlingserwachen", "Spring Awakening", "Despertar de primavera"],
    titles: {
      mid: ["Frühlingsknospe", "Spring Bud", "Brote de primavera"],
      final: ["Frühlingsblüte", "Spring Blossom", "Flor de primavera"],
    },
    avatarItem: "sparkleStars",
  },
  {
    key: "summer",
    firstMonth: 5,
    name: ["Sommerglück", "Summer Joy", "Alegría de verano"],
    titles: {
      mid: ["Sommerbrise", "Summer Breeze", "Brisa de verano"],
      final: ["Sommersonne", "Summer Sun", "Sol de verano"],
    },
    avatarItem: "palmTree",
  },
  {
    key: "autumn",
    firstMonth: 8,
    name: ["Herbstleuchten", "Autumn Glow", "Brillo de otoño"],
    titles: {
      mid: ["Herbstblatt", "Autumn Leaf", "Hoja de otoño"],
      final: ["Herbstgold", "Autumn Gold", "Oro de otoño"],
    },
    avatarItem: "redScarf",
  },
];

const MONTHS = 3;

export interface Tier {
  tier_number: number;
  xp_required: number;
  reward_type: "xp" | "quillets" | "avatar";
  reward_xp?: number;
  reward_quillets?: number;
  reward_avatar_id?: string;
}

export interface Season {
  id: string;
  /** Both name no time zone: everywhere a season ends with the evening of the same day. */
  start_date: string;
  end_date: string;
  tiers: Tier[];
  /** Names and titles: "name_de", "title_final_en" … */
  [text: string]: unknown;
}

const tiersOf = ({ avatarItem }: SeasonTheme): Tier[] => [
  { tier_number: 1, xp_required: 250, reward_type: "quillets", reward_quillets: 20 },
  { tier_number: 2, xp_required: 1000, reward_type: "xp", reward_xp: 100 },
  { tier_number: 3, xp_required: 2500, reward_type: "quillets", reward_quillets: 50 },
  { tier_number: 4, xp_required: 5000, reward_type: "avatar", reward_avatar_id: avatarItem },
  { tier_number: 5, xp_required: 9000, reward_type: "xp", reward_xp: 400 },
  { tier_number: 6, xp_required: 14_000, reward_type: "quillets", reward_quillets: 150 },
];

const inLanguages = (field: string, texts: Texts, year: number) =>
  Object.fromEntries(["de", "en", "es"].map((lang, i) => [`${field}_${lang}`, `${texts[i]} ${year}`]));

function seasonOf(theme: SeasonTheme, year: number): Season {
  return {
    id: `${theme.key}-${year}`,
    ...inLanguages("name", theme.name, year),
    ...inLanguages("title_mid", theme.titles.mid, year),
    ...inLanguages("title_final", theme.titles.final, year),
    start_date: `${localDayKey(new Date(year, theme.firstMonth, 1))}T00:00:00.000`,
    end_date: `${localDayKey(new Date(year, theme.firstMonth + MONTHS, 0))}T23:59:59.999`,
    tiers: tiersOf(theme),
  };
}

export function seasonAt(now = new Date()): Season {
  const month = now.getMonth();
  const theme = THEMES.find(({ firstMonth }) => (month - firstMonth + 12) % 12 < MONTHS)!;
  // January and February belong to the winter that the old year began.
  return seasonOf(theme, now.getFullYear() - (month < theme.firstMonth ? 1 : 0));
}

export function findSeason(id: string): Season | undefined {
  const [key, year = ""] = id.split("-");
  const theme = THEMES.find((one) => one.key === key);
  return theme && /^\d{4}$/.test(year) ? seasonOf(theme, Number(year)) : undefined;
}

export const isOver = ({ end_date }: Season): boolean => Date.parse(end_date) < Date.now();

/** The highest tier that the points reach; 0 before the first. */
export const tierAt = ({ tiers }: Season, xp: number): number =>
  tiers.filter(({ xp_required }) => xp >= xp_required).length;
