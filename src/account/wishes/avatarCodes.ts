import { readStoredJson, writeStoredJson } from "#/lib/storage";

const KEY = "wishlist_avatar_codes";

/** A code that came with a wish's reward; the avatar's editor takes it. */
export interface AvatarCode {
  code: string;
  avatarType?: string;
  avatarId?: string;
  wishTitle: string;
  claimedAt: string;
}

/** The oldest first. */
export function readAvatarCodes(): AvatarCode[] {
  const stored = readStoredJson<unknown>(KEY, []);
  if (!Array.isArray(stored)) return [];
  return (stored as (AvatarCode | null)[]).flatMap((one) =>
    typeof one?.code !== "string"
      ? []
      : [{ ...one, wishTitle: typeof one.wishTitle === "string" ? one.wishTitle : "" }],
  );
}

/** Throws on a full device: the code must not be lost. */
export function keepAvatarCode(code: AvatarCode): void {
  const others = readAvatarCodes().filter((one) => one.code !== code.code);
  writeStoredJson(KEY, [...others, code]);
}
