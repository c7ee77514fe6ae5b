import type { LanguageCode } from "#/lib/text";
import "./rarity.css";
import type { CSSProperties } from "react";
import type { Rarity } from "./definition";

export const RARITY_COLORS: Record<Rarity, string> = {
  common: "#9CA3AF",
  rare: "#3B82F6",
  epic: "#A855F7",
  legendary: "#F59E0B",
};

/** The rarest first. */
export const RARITY_ORDER: readonly Rarity[] = ["legendary", "epic", "rare", "common"];

export const RARITY_LABELS: Record<LanguageCode, Record<Rarity, string>> = {
  en: { common: "Common", rare: "Rare", epic: "Epic", legendary: "Legendary" },
  de: { common: "Gewöhnlich", rare: "Selten", epic: "Episch", legendary: "Legendär" },
  es: { common: "Común", rare: "Raro", epic: "Épico", legendary: "Legendario" },
  fr: { common: "Commun", rare: "Rare", epic: "Épique", legendary: "Légendaire" },
  it: { common: "Comune", rare: "Raro", epic: "Epico", legendary: "Leggendario" },
};

/** Colours everything below: surfaces mix their tones from `--tone`, texts from `--tone-text`. */
export const toneStyle = (color: string) =>
  ({
    "--tone": color,
    "--tone-text": "color-mix(in oklab, var(--tone) 40%, var(--text-primary))",
  }) as CSSProperties;
