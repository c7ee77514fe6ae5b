import type { LanguageValue } from "#/i18n/context";
import type { TextKey } from "#/i18n/texts";
import { type LanguageCode, pick } from "#/lib/text";
import type { AccessoryId } from "../accessories";
import type { AvatarConfig } from "../catalogue";
import type { RowLook } from "./rowLook";
import { SHOP_ACCESSORY_ITEMS } from "../shopAccessoryItems";

type Texts = Record<LanguageCode, string>;

/** A text of the tables or one that stands here, as the reader says it. */
export const sayText = (text: Texts | TextKey, { lang, t }: Pick<LanguageValue, "lang" | "t">): string =>
  typeof text === "string" ? t(text) : pick(lang, text);

/** A small sign and what it says. */
interface Line {
  emoji?: string;
  text: Texts | TextKey;
}

export interface AccessoryRow {
  key: AccessoryId;
  emoji: string;
  name: Texts | TextKey;
  line?: Line | undefined;
  badge?: string | undefined;
  look?: RowLook | undefined;
}

/** Whom the rows are for. */
export interface Wearer {
  config: Pick<AvatarConfig, "gender" | "accessories">;
  themeId: string;
  hasAchievement: (id: string) => boolean;
  isUnlocked: (key: AccessoryId) => boolean;
}

const texts = (de: string, en: string, es: string, fr: string, it: string): Texts => ({ de, en, es, fr, it });

const CODE_ITEM = texts(
  "Exklusives Code-Item",
  "Exclusive Code Item",
  "Artículo exclusivo con código",
  "Objet exclusif avec code",
  "Oggetto esclusivo con codice",
);
const SUDOKU_LEGENDS: Line = {
  emoji: "👑",
  text: texts(
    "Nur für Sudoku-Legenden",
    "Only for Sudoku legends",
    "Solo para leyendas del sudoku",
    "Réservé aux légendes du sudoku",
    "Solo per leggende del sudoku",
  ),
};
const SHOP_ITEM = texts(
  "Shop-Item",
  "Shop Item",
  "Artículo de la tienda",
  "Objet de la boutique",
  "Oggetto del negozio",
);

const RAINBOW = ["#f87171", "#fbbf24", "#4ade80", "#38bdf8", "#c084fc"];
const LEGEND_LOOK: RowLook = {
  hues: RAINBOW,
  border: "#A855F7",
  glow: "#A855F7",
  isNight: true,
  lineHues: RAINBOW,
};

interface FixedRow extends Omit<AccessoryRow, "badge"> {
  /** Offered to this gender only. */
  gender?: AvatarConfig["gender"];
  /** Offered to those who hold it, and to those who have unlocked the thing itself. */
  achievement?: string;
  /** Offered only once it is unlocked. */
  needsUnlock?: true;
}

/** Things that come by a code have a row in their own colour. */
const codeItem = (
  key: AccessoryId,
  emoji: string,
  hue: string,
  name: Texts | TextKey,
  line: Line = { emoji: "🎁", text: CODE_ITEM },
): FixedRow => ({ key, emoji, name, line, look: { hues: [hue] }, needsUnlock: true });

const FIXED_ROWS: readonly FixedRow[] = [
  { key: "earrings", emoji: "💍", name: "avatarBuilder.earrings", gender: "female" },
  { key: "bow", emoji: "🎀", name: "avatarBuilder.bow", gender: "female" },
  { key: "glasses", emoji: "👓", name: "avatarBuilder.glasses" },
  { key: "santaHat", emoji: "🎅", name: "avatarBuilder.santaHat", achievement: "christmas_spirit" },
  {
    key: "sunglasses",
    emoji: "😎",
    name: "avatarBuilder.sunglasses",
    line: { emoji: "🌅", text: "avatarBuilder.sunglassesRequirement" },
    look: { hues: ["#f97316", "#ec4899"], border: "#f97316" },
  },
  {
    key: "sudokuLegendSunglasses",
    emoji: "😎",
    name: texts(
      "Legenden-Sonnenbrille",
      "Legend Sunglasses",
      "Gafas de leyenda",
      "Lunettes de légende",
      "Occhiali da leggenda",
    ),
    line: SUDOKU_LEGENDS,
    look: LEGEND_LOOK,
    achievement: "sudoku_legend",
  },
  {
    key: "sudokuLegendBeanie",
    emoji: "🧢",
    name: texts(
      "Legenden-Mütze",
      "Legend Beanie",
      "Gorro de leyenda",
      "Bonnet de légende",
      "Berretto da leggenda",
    ),
    line: SUDOKU_LEGENDS,
    look: LEGEND_LOOK,
    achievement: "sudoku_legend",
  },
  {
    key: "fireworks",
    emoji: "🎆",
    name: "avatarBuilder.fireworks",
    look: { hues: ["#eab308", "#ec4899", "#8b5cf6"], border: "#eab308" },
    achievement: "new_years_eve",
  },
  { key: "beard", emoji: "🧔", name: "avatarBuilder.beard", gender: "male" },
  {
    key: "palmTree",
    emoji: "🌴",
    name: "avatarBuilder.palmTree",
    look: { hues: ["#22c55e", "#10b981"], border: "#22c55e" },
    achievement: "travel_50000km",
  },
  {
    key: "sparkleStars",
    emoji: "⭐",
    name: texts(
      "Funkelsterne",
      "Sparkle Stars",
      "Estrellas brillantes",
      "Étoiles scintillantes",
      "Stelle scintillanti",
    ),
    line: {
      emoji: "✨",
      text: texts(
        "Geheimes Accessoire",
        "Secret Accessory",
        "Accesorio secreto",
        "Accessoire secret",
        "Accessorio segreto",
      ),
    },
    look: { hues: ["#eab308", "#8b5cf6", "#3b82f6"], border: "#eab308", glow: "#fbbf24" },
    achievement: "you_are_special",
  },
  {
    key: "digitalClock2048",
    emoji: "🏆",
    name: texts(
      "Digitaluhr 2048",
      "Digital Clock 2048",
      "Reloj digital 2048",
      "Horloge numérique 2048",
      "Orologio digitale 2048",
    ),
    line: {
      emoji: "⭐",
      text: texts(
        "Legendäres Accessoire",
        "Legendary Accessory",
        "Accesorio legendario",
        "Accessoire légendaire",
        "Accessorio leggendario",
      ),
    },
    look: {
      hues: ["#FFD700", "#ff7f50", "#8b5cf6", "#3b82f6"],
      border: "#FFD700",
      glow: "#FFD700",
      lineHues: ["#FFD700", "#ff7f50", "#8b5cf6", "#3b82f6", "#FFD700"],
      shimmers: true,
    },
    achievement: "reached_2048",
  },
  {
    key: "walkingDog",
    emoji: "🐶",
    name: texts("Treuer Hund", "Loyal Dog", "Perro Leal", "Chien fidèle", "Cane fedele"),
    look: { hues: ["#f59e0b"] },
    achievement: "beta_tester_special",
  },
  codeItem("squirrel", "🐿️", "#ea580c", "avatarBuilder.squirrel"),
  {
    key: "ant",
    emoji: "🐜",
    name: "avatarBuilder.ant",
    look: { hues: ["#d97706"] },
    achievement: "antsim_food_15000",
  },
  codeItem(
    "pixelBat",
    "🦇",
    "#8b5cf6",
    texts(
      "Pixel-Fledermaus",
      "Pixel Bat",
      "Murciélago de píxeles",
      "Chauve-souris pixel",
      "Pipistrello pixel",
    ),
  ),
  codeItem(
    "snowFox",
    "🦊",
    "#87CEEB",
    texts("Schneefuchs", "Snow Fox", "Zorro de las nieves", "Renard des neiges", "Volpe delle nevi"),
    { emoji: "❄️", text: CODE_ITEM },
  ),
  codeItem(
    "moonPhase",
    "🌙",
    "#fffacd",
    texts("Mondphase", "Moon Phase", "Fase lunar", "Phase de lune", "Fase lunare"),
    {
      emoji: "🌟",
      text: texts(
        "Nachts sichtbar (18-06 Uhr)",
        "Visible at night (6PM-6AM)",
        "Visible de noche",
        "Visible la nuit (18 h-6 h)",
        "Visibile di notte (18-06)",
      ),
    },
  ),
  codeItem(
    "raccoonEars",
    "🦝",
    "#6b7280",
    texts(
      "Waschbärohren",
      "Raccoon Ears",
      "Orejas de mapache",
      "Oreilles de raton laveur",
      "Orecchie da procione",
    ),
  ),
  codeItem(
    "raccoonPants",
    "👖",
    "#4b5563",
    texts(
      "Waschbärhose",
      "Raccoon Pants",
      "Pantalones de mapache",
      "Pantalon de raton laveur",
      "Pantaloni da procione",
    ),
  ),
  codeItem(
    "raccoonPet",
    "🦝",
    "#9ca3af",
    texts(
      "Waschbär-Begleiter",
      "Raccoon Companion",
      "Mapache compañero",
      "Raton laveur de compagnie",
      "Procione da compagnia",
    ),
  ),
  codeItem(
    "catHat",
    "🐱",
    "#f97316",
    texts("Katzenmütze", "Cat Hat", "Gorro de gato", "Bonnet chat", "Berretto da gatto"),
  ),
  codeItem(
    "catEyes",
    "😺",
    "#22c55e",
    texts("Katzenaugen", "Cat Eyes", "Ojos de gato", "Yeux de chat", "Occhi di gatto"),
  ),
  codeItem(
    "snapbackCap",
    "🧢",
    "#1e3a5f",
    texts("Snapback-Cap", "Snapback Cap", "Gorra snapback", "Casquette snapback", "Cappellino snapback"),
  ),
  codeItem(
    "goldChain",
    "💰",
    "#fbbf24",
    texts("Goldkette", "Gold Chain", "Cadena de oro", "Chaîne en or", "Catena d'oro"),
  ),
];

/** Two things tell how their wearer came by them. */
const ORIGINS: Partial<Record<AccessoryId, { earned: Line; otherwise: Line }>> = {
  walkingDog: {
    earned: {
      emoji: "🎖️",
      text: texts(
        "Beta-Tester-Belohnung",
        "Beta Tester Reward",
        "Recompensa de beta tester",
        "Récompense de bêta-testeur",
        "Ricompensa per beta tester",
      ),
    },
    otherwise: {
      emoji: "🛒",
      text: texts(
        "Im Shop gekauft",
        "Purchased in Shop",
        "Comprado en la tienda",
        "Acheté dans la boutique",
        "Acquistato nel negozio",
      ),
    },
  },
  ant: {
    earned: {
      emoji: "🏆",
      text: texts(
        "Ameisenkönig-Belohnung",
        "Ant King Reward",
        "Recompensa del rey hormiga",
        "Récompense du roi des fourmis",
        "Ricompensa del re delle formiche",
      ),
    },
    otherwise: { emoji: "🎁", text: CODE_ITEM },
  },
};

function badgeOf(key: AccessoryId, isUnlocked: boolean, isEarned: boolean): string | undefined {
  if (key === "walkingDog") return isUnlocked && !isEarned ? "🛒" : undefined;
  if (isUnlocked) return "🎫";
  return key === "ant" ? "👑" : undefined;
}

/** The rows that somebody sees, from the top. A row that is hidden keeps its thing as it is. */
export function accessoryRows({ config, themeId, hasAchievement, isUnlocked }: Wearer): AccessoryRow[] {
  const rows: AccessoryRow[] = [];
  for (const { gender, achievement, needsUnlock, ...row } of FIXED_ROWS) {
    const { key } = row;
    if (gender && gender !== config.gender) continue;
    if (key === "sunglasses" && themeId !== "sunset" && !config.accessories.sunglasses) continue;
    if (!achievement && !needsUnlock) {
      rows.push(row);
      continue;
    }
    const isEarned = achievement !== undefined && hasAchievement(achievement);
    const isOwned = isUnlocked(key);
    if (!isEarned && !isOwned) continue;
    const origin = ORIGINS[key];
    const line = origin ? (isEarned ? origin.earned : origin.otherwise) : row.line;
    rows.push({ ...row, line, badge: badgeOf(key, isOwned, isEarned) });
  }
  for (const { key, emoji, accent, ...name } of SHOP_ACCESSORY_ITEMS) {
    if (!isUnlocked(key)) continue;
    const look = { hues: [accent], lineHues: [accent, "#a78bfa", accent] };
    rows.push({ key, emoji, name, line: { text: SHOP_ITEM }, badge: "🛍️", look });
  }
  return rows;
}

/** What a thing to wear is called; nothing for one that isn't known here. */
export const accessoryName = (id: string): Texts | TextKey | undefined =>
  FIXED_ROWS.find(({ key }) => key === id)?.name ?? SHOP_ACCESSORY_ITEMS.find(({ key }) => key === id);
