/** What lies over what, from the page up. Inside a page small numbers do. */
export const LAYERS = {
  menu: 50,
  dialog: 60,
  /** A question about what a dialog is doing. */
  confirm: 70,
  greeting: 80,
  levelToast: 9000,
  toast: 9998,
  /** Asks over everything that may be open. */
  prompt: 9999,
  /** Chosen from within a prompt. */
  overPrompt: 10_000,
  newRank: 10_001,
  avatarBuilder: 999_999,
  /** Games and their picker have the screen to themselves. */
  game: 1_000_000,
  /** What doesn't wait for the end of a game: achievements, and the riddle, whose clock runs. */
  overGame: 1_000_010,
  /** A version has ended; nothing else can be used. */
  versionGate: 1_000_020,
  updateDownload: 1_000_021,
} as const;
