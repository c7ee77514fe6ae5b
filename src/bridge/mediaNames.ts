/** A name that every file system takes. */
export const plainName = (name: string): string => name.replace(/[^A-Za-z0-9_.-]+/g, "_");

const MEDIA_FOLDER = "media/";
/** Lies among the media, but no entry and no backup may reach what is in it. */
export const LOCK_FOLDER = "media/lock";

/** The name under which a file from elsewhere is kept, so that the paths in entries fit and none leads out. */
export function keptName(name: string): string {
  const last = name.split(/[\\/]/).at(-1) || name;
  const kept = last.replaceAll("..", "_").replace(/[\\/]/g, "_");
  return /^(\.?|lock)$/i.test(kept) ? "_" : kept;
}

export const mediaPathOf = (name: string): string => MEDIA_FOLDER + name;

/** Folders are no media: some phones delete them with all that they hold. */
const isMediaFile = (path: string) =>
  /^media\/(?!\.*$)[^\\/]+$/.test(path) && path.toLowerCase() !== LOCK_FOLDER;

/** Where a stored path may be found: as it stands, or by its name when it comes from another device. */
export function mediaCandidates(path: string): string[] {
  const last = path.split(/[\\/]/).at(-1) ?? "";
  const candidates = [path, mediaPathOf(last), mediaPathOf(keptName(path))];
  return [...new Set(candidates)].filter(isMediaFile);
}
