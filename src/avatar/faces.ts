/*
 * Holds the faces that can be chosen and turns the stored settings field into something to draw.
 * `faceOf` looks among the emoji first, then among the earned faces, and takes what is left for a
 * picture's address unless it looks like an id. When it answers with initials, it leaves the text
 * to the caller, for whom `initialsOf` makes it from a name.
 */
import type { LanguageCode } from "#/lib/text";
import detectiveRaccoon from "./detective-raccoon.svg";

/** The face that curious people find. */
export const DETECTIVE_RACCOON_IMAGE: string = detectiveRaccoon;

/** A face that can be chosen; the settings field `avatarUrl` holds its id. */
export interface AvatarChoice {
  /**
   * Stored in settings, so it has to stay the same: a renamed id would no longer be found, and its
   * wearers would get initials. It should also start with "avatar-", by which `faceOf` tells an
   * unknown id from an address.
   */
  id: string;
  emoji: string;
  /** From top left to bottom right. */
  color: string;
  label: Record<LanguageCode, string>;
}

export const EMOJI_AVATARS: readonly AvatarChoice[] = [
  {
    id: "avatar-1",
    emoji: "😊",
    color: "#3b82f6, #06b6d4",
    label: { de: "Fröhlich", en: "Happy", es: "Feliz", fr: "Joie", it: "Felice" },
  },
  {
    id: "avatar-2",
    emoji: "🎨",
    color: "#a855f7, #ec4899",
    label: { de: "Kunst", en: "Artist", es: "Arte", fr: "Artiste", it: "Artista" },
  },
  {
    id: "avatar-3",
    emoji: "🚀",
    color: "#f97316, #ef4444",
    label: { de: "Rakete", en: "Rocket", es: "Cohete", fr: "Fusée", it: "Razzo" },
  },
  {
    id: "avatar-4",
    emoji: "🌟",
    color: "#eab308, #f97316",
    label: { de: "Stern", en: "Star", es: "Estrella", fr: "Étoile", it: "Stella" },
  },
  {
    id: "avatar-5",
    emoji: "🎭",
    color: "#22c55e, #14b8a6",
    label: { de: "Theater", en: "Theater", es: "Teatro", fr: "Théâtre", it: "Teatro" },
  },
  {
    id: "avatar-6",
    emoji: "🦄",
    color: "#ec4899, #a855f7",
    label: { de: "Einhorn", en: "Unicorn", es: "Unicornio", fr: "Licorne", it: "Unicorno" },
  },
  {
    id: "avatar-7",
    emoji: "🌈",
    color: "#ef4444, #eab308",
    label: { de: "Regenbogen", en: "Rainbow", es: "Arcoíris", fr: "Arc-en-ciel", it: "Arcobaleno" },
  },
  {
    id: "avatar-8",
    emoji: "⚡",
    color: "#6366f1, #3b82f6",
    label: { de: "Blitz", en: "Lightning", es: "Rayo", fr: "Éclair", it: "Fulmine" },
  },
];

/** Faces that come with an achievement. */
export const ACHIEVEMENT_AVATARS: readonly (AvatarChoice & { image: string; achievement: string })[] = [
  {
    id: "avatar-detective",
    emoji: "🕵️",
    image: DETECTIVE_RACCOON_IMAGE,
    color: "#d97706, #ea580c",
    label: {
      de: "Waschbär-Detektiv",
      en: "Detective Raccoon",
      es: "Mapache detective",
      fr: "Raton laveur détective",
      it: "Procione detective",
    },
    achievement: "avatar_clicker",
  },
];

/** What there is to draw for the settings field `avatarUrl`. */
export type Face =
  | { kind: "emoji"; emoji: string; color: string }
  | { kind: "picture"; address: string; color?: string }
  | { kind: "initials" };

/**
 * Doesn't check whether the achievement has been earned; it draws whatever the field names.
 */
export function faceOf(avatarUrl: string | null | undefined): Face {
  if (!avatarUrl) return { kind: "initials" };
  const emoji = EMOJI_AVATARS.find(({ id }) => id === avatarUrl);
  if (emoji) return { kind: "emoji", emoji: emoji.emoji, color: emoji.color };
  // The field may also hold this short name. Without the translation it would match no id and,
  // lacking the prefix "avatar-", be used as a picture's address.
  const id = avatarUrl === "detective-raccoon" ? "avatar-detective" : avatarUrl;
  const earned = ACHIEVEMENT_AVATARS.find((choice) => choice.id === id);
  if (earned) return { kind: "picture", address: earned.image, color: earned.color };
  // A face that this version doesn't know
  return avatarUrl.startsWith("avatar-") ? { kind: "initials" } : { kind: "picture", address: avatarUrl };
}

/** "kiri palo" is KP, "kiri" is KI, nobody is "?". */
export function initialsOf(name: string): string {
  // Words after the second are dropped, so "kiri palo nu" is KP as well. A name of nothing but
  // spaces gives one empty word, which the next line catches.
  const [first, second] = name.trim().split(/\s+/);
  if (!first) return "?";
  // Array.from splits by code points, so an emoji made of two UTF-16 units isn't cut in half as it
  // would be by a plain slice.
  const letters = (word: string, count: number) => Array.from(word).slice(0, count).join("");
  // Capitals can be longer than what they replace: "ß" becomes "SS".
  return (second ? letters(first, 1) + letters(second, 1) : letters(first, 2)).toUpperCase();
}
