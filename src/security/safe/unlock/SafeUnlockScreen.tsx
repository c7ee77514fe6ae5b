import { LoaderCircle, LockKeyhole, ShieldCheck, TriangleAlert } from "lucide-react";
import { type FormEvent, useEffect, useRef, useState } from "react";
import { useConfirm } from "#/frame/confirm/context";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import { LockBackground } from "#/security/lockScreen/LockBackground";
import { Button } from "#/ui/Button";
import { BiometryIcon } from "../passwords/biometry";
import { forgetLeftTyping, leftTyping } from "../window/leftTyping";
import { SafeResetDialog } from "./SafeResetDialog";
import { UnlockFields } from "./UnlockFields";
import { UNLOCK_TEXTS } from "./unlockTexts";
import { useSafeUnlock } from "./useSafeUnlock";
import "./safeUnlock.css";

interface SafeUnlockScreenProps {
  /** Leaves the Safe. */
  onClose: () => void;
}

/** Stands before a closed Safe and opens its session; without a password yet, it sets the first one. */
export function SafeUnlockScreen({ onClose }: SafeUnlockScreenProps) {
  const { lang, t } = useLanguage();
  const texts = pick(lang, UNLOCK_TEXTS);
  const confirm = useConfirm();
  const screen = useRef<HTMLElement>(null);
  /** The journal's lock may lie over the Safe: then nothing here hears keys or asks for a face. */
  const isCovered = () => Boolean(screen.current?.closest("[inert]"));
  const unlock = useSafeUnlock(isCovered);
  const { step } = unlock;
  const [isResetting, setIsResetting] = useState(false);
  const leave = useLeaving(onClose);
  useEscape(leave, isCovered);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    void unlock.submitSafeUnlock();
  };
  const askForReset = async () => {
    const isSure = await confirm({
      title: t("safe.resetConfirmTitle"),
      message: t("safe.resetConfirmMessage"),
      confirmText: t("safe.resetTitle"),
      cancelText: t("safe.cancelButton"),
    });
    if (isSure) setIsResetting(true);
  };

  const [title, subtitle, submitText] = {
    setup: [t("safe.setupTitle"), t("safe.setupSubtitle"), t("safe.createPasswordButton")],
    password: [t("safe.title"), t("safe.subtitle"), t("safe.unlockButton")],
    backupCode: [t("safe.title"), t("safe.subtitle"), t("safe.unlockButton")],
    secondFactor: [texts.secondFactor, texts.enterCode, texts.verify],
  }[step];
  const isIncomplete = step === "secondFactor" && unlock.secret.length < 6;

  return (
    <main ref={screen} className="relative flex min-h-dvh flex-col items-center px-6 py-8">
      <LockBackground />
      <div className="drag-region fixed inset-x-0 top-0 h-8" />
      <form noValidate onSubmit={submit} className="my-auto flex w-full max-w-sm flex-col gap-4">
        <header className="mb-2 text-center">
          <div
            key={unlock.refusals}
            className={`mx-auto grid size-20 place-items-center rounded-card bg-accent text-on-accent shadow-float ${unlock.refusals > 0 ? "safe-shake" : ""}`}
          >
            <LockKeyhole className="size-10" strokeWidth={1.75} aria-hidden="true" />
          </div>
          <h1 className="mt-5 wrap-anywhere hyphens-auto">{title}</h1>
          <p className="mt-2 text-text-secondary">{subtitle}</p>
        </header>

        <UnlockFields key={step} unlock={unlock} />
        <Button type="submit" className="min-h-13" disabled={unlock.isBusy || isIncomplete}>
          {unlock.isBusy && <LoaderCircle className="size-5 animate-spin" aria-hidden="true" />}
          {submitText}
        </Button>
        {unlock.hasBiometrics && step === "password" && (
          <Button look="quiet" onClick={() => void unlock.unlockSafeWithBiometrics()}>
            <BiometryIcon biometryType="faceid" />
            Face ID
          </Button>
        )}
        <div className="flex flex-wrap justify-center *:max-w-full">
          {(step === "password" || step === "backupCode") && (
            <Button look="plain" onClick={() => unlock.show(step === "password" ? "backupCode" : "password")}>
              {step === "password" ? texts.useBackupCode : texts.usePassword}
            </Button>
          )}
          {step === "secondFactor" ? (
            <Button look="plain" onClick={() => unlock.show("password")}>
              {texts.back}
            </Button>
          ) : (
            <Button look="plain" onClick={leave}>
              {t("safe.cancelButton")}
            </Button>
          )}
        </div>

        <footer className="mt-4 flex flex-col items-center gap-4 text-center text-label">
          <p className="flex items-center gap-2 rounded-full border border-line px-3 py-1 text-text-secondary">
            <ShieldCheck className="size-4 text-success" aria-hidden="true" />
            {t("safe.encrypted")}
          </p>
          <p className="flex gap-3 rounded-control border border-warning/40 bg-warning/10 px-4 py-3 text-left">
            <TriangleAlert className="size-5 shrink-0 text-warning" aria-hidden="true" />
            {t("safe.passwordWarning")}
          </p>
          {step !== "setup" && (
            <Button look="plain" className="underline" onClick={() => void askForReset()}>
              {t("safe.forgotPassword")}
            </Button>
          )}
        </footer>
      </form>
      {isResetting && <SafeResetDialog onCancel={() => setIsResetting(false)} onDone={onClose} />}
    </main>
  );
}

/** What waits to be saved until the Safe is open again isn't dropped unasked. */
function useLeaving(onClose: () => void): () => void {
  const { t } = useLanguage();
  const confirm = useConfirm();
  const isWaiting = useStore(leftTyping).waiting.length > 0;
  const isAsking = useRef(false);
  const leave = async () => {
    if (isAsking.current) return;
    isAsking.current = true;
    const mayLeave =
      !isWaiting ||
      (await confirm({
        title: t("journal.unsavedChanges.title"),
        message: t("journal.unsavedChanges.message"),
        confirmText: t("journal.unsavedChanges.leave"),
        cancelText: t("journal.unsavedChanges.stay"),
      }));
    isAsking.current = false;
    if (!mayLeave) return;
    forgetLeftTyping();
    onClose();
  };
  return () => void leave();
}

/** Escape leaves the Safe from every step, whatever dialog is open. */
function useEscape(leave: () => void, isCovered: () => boolean): void {
  const latest = useLatest({ leave, isCovered });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => {
      if (event.key !== "Escape" || latest.current.isCovered()) return;
      event.preventDefault();
      latest.current.leave();
    };
    // Dialogs keep the key to themselves: it is heard on its way down to them.
    window.addEventListener("keydown", listener, { capture: true });
    return () => window.removeEventListener("keydown", listener, { capture: true });
  }, [latest]);
}
