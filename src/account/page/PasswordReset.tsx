import { CircleCheck, LogIn, Mail } from "lucide-react";
import { Button } from "#/ui/Button";
import { useAccountDialog } from "./context";
import { PasswordInput, TextInput, WorkButton } from "./controls";
import { handleResetPassword, leavePasswordReset, requestResetCode } from "./passwords";

/** A new password for somebody who has forgotten theirs, by a code in a letter. */
export function PasswordReset() {
  const { store, state, texts } = useAccountDialog();
  const { resetStep, isResetBusy } = state;
  const { forgotPassword } = texts;

  if (resetStep === "done") {
    return (
      <>
        <p
          role="status"
          className="flex items-center gap-3 rounded-control border border-success/30 bg-success/10 px-4 py-3"
        >
          <CircleCheck className="size-5 shrink-0 text-success" aria-hidden="true" />
          {forgotPassword.success}
        </p>
        <Button onClick={() => leavePasswordReset(store, state.resetEmail)}>
          <LogIn className="size-5" aria-hidden="true" />
          {forgotPassword.loginNow}
        </Button>
      </>
    );
  }
  return (
    <form className="flex flex-col gap-3" onSubmit={(event) => event.preventDefault()}>
      {resetStep === "email" ? (
        <>
          <TextInput
            data-write-first
            Icon={Mail}
            name="resetEmail"
            label={forgotPassword.emailLabel}
            type="email"
            autoComplete="email"
          />
          <WorkButton
            isBusy={isResetBusy}
            busyText={forgotPassword.requestingCode}
            onClick={() => void requestResetCode(store)}
          >
            {forgotPassword.requestCode}
          </WorkButton>
        </>
      ) : (
        <>
          <input
            data-write-first
            aria-label={forgotPassword.invalidCodeFormat}
            placeholder={forgotPassword.codePlaceholder}
            inputMode="numeric"
            autoComplete="one-time-code"
            className="field h-14 text-center text-title font-semibold tracking-[0.3em] tabular-nums"
            value={state.resetCode}
            onChange={({ target }) =>
              store.set({ resetCode: target.value.replace(/[^\d\s]/g, "").slice(0, 7) })
            }
          />
          <PasswordInput
            name="resetNewPassword"
            label={forgotPassword.newPassword}
            autoComplete="new-password"
          />
          <PasswordInput
            name="resetConfirmPassword"
            label={forgotPassword.confirmNewPassword}
            autoComplete="new-password"
          />
          <WorkButton
            isBusy={isResetBusy}
            busyText={forgotPassword.changingPassword}
            onClick={() => void handleResetPassword(store)}
          >
            {forgotPassword.changePassword}
          </WorkButton>
        </>
      )}
      <Button look="plain" className="text-accent-text!" onClick={() => leavePasswordReset(store)}>
        {forgotPassword.backToLogin}
      </Button>
    </form>
  );
}
