import { type FormEvent, useState } from "react";
import { QuillabyMark } from "#/frame/QuillabyMark";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { APP_VERSION } from "#/updates/version";
import { Button } from "#/ui/Button";
import { CODE_LENGTH, CodeStep } from "./CodeStep";
import { LanguagePicker } from "./LanguagePicker";
import { LockBackground } from "./LockBackground";
import { AttemptsWarning, LockoutWait } from "./LockoutNotices";
import { LOCK_SCREEN_TEXTS } from "./lockScreenTexts";
import type { LoginCallbacks } from "./login";
import { ConfirmationField, PasswordPanel } from "./PasswordPanel";
import { useLockout } from "./useLockout";
import { useUnlock } from "./useUnlock";

export interface LockScreenProps extends LoginCallbacks {
  /** A password or a pattern is set. Without one the screen asks for a first password. */
  hasPassword: boolean;
  /** Stores the first password and opens the journal; a falsy answer says that it couldn't. */
  onSetup: (password: string) => Promise<unknown>;
  /** Opens the journal once the desktop host has verified a passkey. */
  onPasskeyLogin?: () => Promise<unknown>;
}

const WARN_FROM = 3;

/** Stands before the closed journal. A callback that succeeds opens it and takes this screen away. */
export function LockScreen({ hasPassword, onLogin, onPatternLogin, onSetup }: LockScreenProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, LOCK_SCREEN_TEXTS);
  const lockout = useLockout();
  const unlock = useUnlock({ hasPassword, onLogin, onPatternLogin, onSetup, lockout });
  const [isBackupCode, setIsBackupCode] = useState(false);
  const { isCodeStep, isBusy, code } = unlock;

  const submit = (event: FormEvent) => {
    event.preventDefault();
    void (isCodeStep ? unlock.submitCode() : unlock.submitPassword());
  };
  const isCodeWhole = isBackupCode ? code.trim() !== "" : code.length === CODE_LENGTH;

  return (
    <main className="relative flex min-h-dvh flex-col items-center px-8 pt-12 pb-6">
      <LockBackground />
      <div className="drag-region fixed inset-x-0 top-0 h-8" />
      <form noValidate onSubmit={submit} className="my-auto flex w-full max-w-xs flex-col gap-5 py-6">
        <header className="mb-5 text-center">
          <QuillabyMark className="mx-auto size-28" />
          <h1 className="mt-3">Quillaby</h1>
          <p className="mt-2 text-text-secondary">
            {isCodeStep
              ? t("login.otpDesc") || "Enter the 6-digit code from your authenticator app"
              : "A safe place for your thoughts"}
          </p>
        </header>

        {!lockout.isLocked && lockout.failedAttempts >= WARN_FROM && (
          <AttemptsWarning failures={lockout.failedAttempts} />
        )}

        {isCodeStep ? (
          <CodeStep code={code} onChange={unlock.setCode} isBackup={isBackupCode} error={unlock.error} />
        ) : (
          <PasswordPanel unlock={unlock} hasPassword={hasPassword} />
        )}
        {!hasPassword && !isCodeStep && <ConfirmationField unlock={unlock} />}
        {lockout.isLocked && <LockoutWait remainingMs={lockout.remainingMs} />}

        <Button
          type="submit"
          className="h-13 w-full"
          disabled={isBusy || lockout.isLocked || (isCodeStep && !isCodeWhole)}
        >
          {isBusy
            ? "..."
            : isCodeStep
              ? t("login.verifyTOTP") || "Verify"
              : t(hasPassword ? "login.unlock" : "login.setPassword")}
        </Button>
        {isCodeStep && (
          <div className="flex flex-col items-center">
            <Button
              look="plain"
              onClick={() => {
                unlock.setCode("");
                setIsBackupCode(!isBackupCode);
              }}
            >
              {isBackupCode ? texts.useAuthenticator : texts.useBackupCode}
            </Button>
            <Button look="plain" onClick={unlock.leaveCodeStep}>
              {t("login.cancel") || "Back to Login"}
            </Button>
          </div>
        )}
      </form>

      {!isCodeStep && <LanguagePicker />}
      <footer className="group mt-4 grid text-small text-text-tertiary *:[grid-area:1/1]">
        <p className="text-center transition-opacity group-hover:opacity-0">
          Made with <span className="text-danger">♥</span> for quiet evenings
        </p>
        <p className="text-center opacity-0 transition-opacity group-hover:opacity-100">v{APP_VERSION}</p>
      </footer>
    </main>
  );
}
