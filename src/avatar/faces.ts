import detectiveRaccoon from "./detective-raccoon.svg";

/** The face that curious people find. */
export const DETECTIVE_RACCOON_IMAGE: string = detectiveRaccoon;

/** How the settings field `avatarUrl` looks. */
export type Face =
  | { kind: "emoji"; emoji: string; colors: string }
  | { kind: "picture"; address: string }
  | { kind: "initials" };

const EMOJI_FACES: Partial<Record<string, Face>> = Object.fromEntries(
  (
    [
      ["😊", "#3b82f6, #06b6d4"],
      ["🎨", "#a855f7, #ec4899"],
      ["🚀", "#f97316, #ef4444"],
      ["🌟", "#eab308, #f97316"],
      ["🎭", "#22c55e, #14b8a6"],
      ["🦄", "#ec4899, #a855f7"],
      ["🌈", "#ef4444, #eab308"],
      ["⚡", "#6366f1, #3b82f6"],
    ] as const
  ).map(([emoji, colors], i) => [`avatar-${i + 1}`, { kind: "emoji", emoji, colors }]),
);

export function faceOf(avatarUrl: string | null | undefined): Face {
  if (!avatarUrl) return { kind: "initials" };
  if (avatarUrl === "avatar-detective" || avatarUrl === "detective-raccoon") {
    return { kind: "picture", address: DETECTIVE_RACCOON_IMAGE };
  }
  return (
    (Object.hasOwn(EMOJI_FACES, avatarUrl) && EMOJI_FACES[avatarUrl]) || {
      kind: "picture",
      address: avatarUrl,
    }
  );
}

/** "kiri palo" is KP, "kiri" is KI, nobody is "?". */
export function initialsOf(name: string): string {
  const [first, second] = name.trim().split(/\s+/);
  if (!first) return "?";
  const letters = (word: string, count: number) => Array.from(word).slice(0, count).join("");
  return (second ? letters(first, 1) + letters(second, 1) : letters(first, 2)).toUpperCase();
}
