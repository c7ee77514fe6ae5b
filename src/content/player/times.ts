/** Whole seconds as "1:15"; an hour is "60:00". */
export const formatMinutesSeconds = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;

/** A position or length of the player; "0:00" while it isn't known. */
export const formatPlaybackTime = (seconds: number): string =>
  formatMinutesSeconds(Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0);

/** The name of a recording without the stamp and the ending of its file. */
export const miniPlayerTitle = (name: string): string =>
  name
    .replace(/^\d+-\d+-/, "")
    .replace(/\.(webm|mp3|wav|ogg)$/i, "")
    .replace(/-recording$/, "") || "Audio";
