import { api } from "#/bridge/api";
import { forgetSession } from "../session";
import {
  type DialogStore,
  type Message,
  rememberPassword,
  sayError,
  sayNothing,
  saySuccess,
} from "./dialogState";
import { refusalText, thrownText } from "./refusals";
import { isEmail, SHORTEST_PASSWORD } from "./signIn";

export const CLOSED_PASSWORD_SECTION = {
  passwordSectionOpen: false,
  currentPasswordInput: "",
  newPasswordInput: "",
  confirmNewPasswordInput: "",
  passwordError: null,
};

function findNewPasswordMistake(password: string, repeated: string): Message | undefined {
  if (password.length < SHORTEST_PASSWORD) return (texts) => texts.errors.passwordTooShort;
  if (password !== repeated) return (texts) => texts.errors.passwordMismatch;
  return undefined;
}

/** `forced` replaces a temporary password, which was typed at the sign-in just before. */
export async function handleChangePassword(
  store: DialogStore,
  { forced = false }: { forced?: boolean } = {},
): Promise<void> {
  const { currentPasswordInput, rememberedPassword, newPasswordInput, confirmNewPasswordInput } = store.get();
  const refuse = (passwordError: Message) => store.set({ passwordError });
  store.set({ passwordError: null });
  const currentPassword = forced ? rememberedPassword : currentPasswordInput;
  if (!currentPassword)
    return refuse((texts) => (forced ? texts.errors.loginAgain : texts.errors.loginFailed));
  const mistake = findNewPasswordMistake(newPasswordInput, confirmNewPasswordInput);
  if (mistake) return refuse(mistake);

  store.set({ isChangingPassword: true });
  try {
    const { userAccount } = api();
    const newPassword = newPasswordInput;
    let answer = await userAccount.changePassword({ currentPassword, newPassword });
    // An earlier answer may have got lost: then the new one is the current one.
    if (!answer.success && answer.error === "INVALID_PASSWORD")
      answer = await userAccount.changePassword({ currentPassword: newPassword, newPassword });
    if (answer.success) {
      rememberPassword(store, newPasswordInput);
      store.set({ ...CLOSED_PASSWORD_SECTION, mustChangePassword: false });
      saySuccess(store, (texts) => texts.changePassword.success);
    } else if (answer.error === "INVALID_PASSWORD") {
      refuse((texts) => texts.changePassword.invalidCurrentPassword);
    } else refuse(refusalText(answer.error, (texts) => texts.errors.loginFailed));
  } catch (error) {
    refuse(thrownText(error));
  } finally {
    store.set({ isChangingPassword: false });
  }
}

export function openPasswordReset(store: DialogStore): void {
  const { emailInput, usernameInput } = store.get();
  sayNothing(store);
  store.set({
    resetEmail: emailInput || usernameInput,
    resetCode: "",
    resetNewPassword: "",
    resetConfirmPassword: "",
    resetStep: "email",
  });
}

/** Back to the form; a finished reset brings its address along. */
export function leavePasswordReset(store: DialogStore, email = ""): void {
  sayNothing(store);
  store.set({ resetStep: "none", ...(email ? { usernameInput: email } : {}) });
}

/** Says the same whether or not there is such an account. */
export async function requestResetCode(store: DialogStore): Promise<void> {
  const { resetEmail } = store.get();
  sayNothing(store);
  if (!isEmail(resetEmail)) return sayError(store, (texts) => texts.errors.invalidEmail);
  store.set({ isResetBusy: true });
  try {
    await api().userAccount.requestPasswordReset(resetEmail);
  } catch {
    // Said to nobody, like every other answer.
  }
  store.set({ isResetBusy: false, resetStep: "code" });
  saySuccess(store, (texts) => texts.forgotPassword.codeSentNeutral);
}

const RESET_REFUSALS: Record<string, Message> = {
  invalid_or_expired: (texts) => texts.forgotPassword.invalidOrExpired,
  too_many_attempts: (texts) => texts.forgotPassword.tooManyAttempts,
};

export async function handleResetPassword(store: DialogStore): Promise<void> {
  const { resetEmail: email, resetCode, resetNewPassword, resetConfirmPassword } = store.get();
  sayNothing(store);
  const code = resetCode.replace(/\s/g, "");
  if (!/^\d{6}$/.test(code)) return sayError(store, (texts) => texts.forgotPassword.invalidCodeFormat);
  const mistake = findNewPasswordMistake(resetNewPassword, resetConfirmPassword);
  if (mistake) return sayError(store, mistake);

  store.set({ isResetBusy: true });
  try {
    const { userAccount } = api();
    const answer = await userAccount.resetPassword({ email, code, newPassword: resetNewPassword });
    // A code works once. When its answer got lost, the new password opens the account already.
    const isDone =
      answer.success ||
      (answer.error === "invalid_or_expired" &&
        (await userAccount.login({ username: email, password: resetNewPassword })).success);
    if (isDone) {
      forgetSession();
      store.set({ dialogSession: null, resetStep: "done", resetNewPassword: "", resetConfirmPassword: "" });
    } else sayError(store, RESET_REFUSALS[answer.error ?? ""] ?? ((texts) => texts.errors.networkError));
  } catch {
    sayError(store, (texts) => texts.errors.networkError);
  } finally {
    store.set({ isResetBusy: false });
  }
}
