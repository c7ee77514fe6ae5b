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
} as const;
