import { LockKeyhole, LogOut } from "lucide-react";
import { Button } from "#/ui/Button";
import { useAccountDialog } from "./context";
import { Mistake, PasswordInput, WorkButton } from "./controls";
import { handleLogout } from "./leaveAccount";
import { handleChangePassword } from "./passwords";

/** Somebody signed in with a temporary password: first of all they choose their own. */
export function ForcedPasswordChange() {
  const { store, state, texts } = useAccountDialog();
  const { changePassword } = texts;
  return (
    <form className="flex flex-col gap-3" onSubmit={(event) => event.preventDefault()}>
      <div className="flex items-start gap-3 rounded-control border border-warning/30 bg-warning/10 px-4 py-3">
        <LockKeyhole className="mt-0.5 size-5 shrink-0 text-warning" aria-hidden="true" />
        <div>
          <p className="font-semibold">{changePassword.forceTitle}</p>
          <p className="text-label text-text-secondary">{changePassword.forceDescription}</p>
        </div>
      </div>
      <Mistake text={state.passwordError} />
      <NewPasswordFields />
      <WorkButton
        isBusy={state.isChangingPassword}
        Icon={LockKeyhole}
        busyText={changePassword.submitting}
        onClick={() => void handleChangePassword(store, { forced: true })}
      >
        {changePassword.submit}
      </WorkButton>
      <Button look="plain" onClick={() => handleLogout(store)}>
        <LogOut className="size-5" aria-hidden="true" />
        {changePassword.logoutInstead}
      </Button>
    </form>
  );
}

export function NewPasswordFields() {
  const { changePassword } = useAccountDialog().texts;
  return (
    <>
      <PasswordInput name="newPasswordInput" label={changePassword.newPassword} autoComplete="new-password" />
      <PasswordInput
        name="confirmNewPasswordInput"
        label={changePassword.newPasswordConfirm}
        autoComplete="new-password"
      />
    </>
  );
}
