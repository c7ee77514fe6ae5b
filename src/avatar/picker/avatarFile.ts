/** The largest picture that is taken as an avatar. */
export const MAX_AVATAR_BYTES = 2 * 1024 * 1024;

const TYPES = new Set(["image/png", "image/jpeg"]);

/** What keeps a file from becoming an avatar, if anything does. */
export function validateAvatarFile({ type, size }: Pick<File, "type" | "size">): "type" | "size" | undefined {
  if (!TYPES.has(type)) return "type";
  return size > MAX_AVATAR_BYTES ? "size" : undefined;
}
