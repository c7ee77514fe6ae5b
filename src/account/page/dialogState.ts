import { api } from "#/bridge/api";
import { errorName } from "#/lib/errorMessage";
import { createStore, type Store } from "#/lib/store";
import type { UserSession } from "../session";
import type { AccountTexts } from "./texts/en";

/** What is said, in whatever language it is read. */
export type Message = (texts: AccountTexts) => string;

export interface BoardEntry {
  username: string;
  xp: number;
  achievement_points: number;
  country?: string;
}

export interface LeaderboardStatus {
  show_in_leaderboard: boolean;
  linked_leaderboard: BoardEntry | null;
  /** Made on this device and tied to no account yet. */
  unlinked_leaderboard: (BoardEntry & { id: string }) | null;
}

/** Everything that the account dialog remembers while its page is open; closing it forgets nothing. */
export interface AccountDialogState {
  /** Whom the dialog shows. Requests read the token from the stored session instead. */
  dialogSession: UserSession | null;
  mustChangePassword: boolean;
  dialogError: Message | null;
  dialogSuccess: Message | null;
  /** Somebody was turned away for good: said over everything, then the journal begins anew. */
  turnedAway: Message | null;
  isBusy: boolean;
  appleLinked: boolean;

  authMode: "login" | "register";
  usernameInput: string;
  emailInput: string;
  passwordInput: string;
  confirmPasswordInput: string;
  showAppleHint: boolean;

  resetStep: "none" | "email" | "code" | "done";
  resetEmail: string;
  resetCode: string;
  resetNewPassword: string;
  resetConfirmPassword: string;
  isResetBusy: boolean;

  /** The password last used here, for a few minutes and only in memory. */
  rememberedPassword: string | null;

  leaderboardStatus: LeaderboardStatus | null;
  unlinkConfirmOpen: boolean;
  linkDialogOpen: boolean;
  isLinking: boolean;
  linkUsesOtherName: boolean;
  linkCustomName: string;
  linkNameError: Message | null;
  linkNameSuggestions: string[];
  linkCountry: string;

  passwordSectionOpen: boolean;
  currentPasswordInput: string;
  newPasswordInput: string;
  confirmNewPasswordInput: string;
  passwordError: Message | null;
  isChangingPassword: boolean;
  deleteConfirmOpen: boolean;
}

const INITIAL: AccountDialogState = {
  dialogSession: null,
  mustChangePassword: false,
  dialogError: null,
  dialogSuccess: null,
  turnedAway: null,
  isBusy: false,
  appleLinked: false,
  authMode: "login",
  usernameInput: "",
  emailInput: "",
  passwordInput: "",
  confirmPasswordInput: "",
  showAppleHint: false,
  resetStep: "none",
  resetEmail: "",
  resetCode: "",
  resetNewPassword: "",
  resetConfirmPassword: "",
  isResetBusy: false,
  rememberedPassword: null,
  leaderboardStatus: null,
  unlinkConfirmOpen: false,
  linkDialogOpen: false,
  isLinking: false,
  linkUsesOtherName: false,
  linkCustomName: "",
  linkNameError: null,
  linkNameSuggestions: [],
  linkCountry: "DE",
  passwordSectionOpen: false,
  currentPasswordInput: "",
  newPasswordInput: "",
  confirmNewPasswordInput: "",
  passwordError: null,
  isChangingPassword: false,
  deleteConfirmOpen: false,
};

export type DialogStore = Store<AccountDialogState>;

export const createDialogStore = (): DialogStore => createStore(INITIAL);

/** The banner has one text at a time. */
export const sayError = (store: DialogStore, dialogError: Message): void =>
  store.set({ dialogError, dialogSuccess: null });
export const saySuccess = (store: DialogStore, dialogSuccess: Message): void =>
  store.set({ dialogSuccess, dialogError: null });
export const sayNothing = (store: DialogStore): void => store.set({ dialogError: null, dialogSuccess: null });

const REMEMBERED_MS = 300_000;

export const clearRememberedPassword = (store: DialogStore): void => store.set({ rememberedPassword: null });

export function rememberPassword(store: DialogStore, password: string): void {
  store.set({ rememberedPassword: password });
  setTimeout(() => clearRememberedPassword(store), REMEMBERED_MS);
}

/** Finds out whether this device or the account stands on the board; the bridge keeps the answer. */
export async function refreshLeaderboardRegistration(store: DialogStore): Promise<void> {
  try {
    const id = store.get().dialogSession?.user?.id;
    await api().leaderboard?.checkRegistration?.(id === undefined ? undefined : String(id));
  } catch (error) {
    console.error("Failed to check leaderboard registration:", errorName(error));
  }
}
