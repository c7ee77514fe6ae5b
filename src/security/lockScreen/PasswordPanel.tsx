import { useEffect, useRef } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { FieldError, PasswordField } from "#/ui/fields";
import { BiometricButton } from "./BiometricControls";
import { LOCK_SCREEN_TEXTS } from "./lockScreenTexts";
import type { Biometrics } from "./useBiometrics";
import type { Unlock } from "./useUnlock";

interface PasswordPanelProps {
  unlock: Unlock;
  hasPassword: boolean;
  biometrics: Biometrics;
}

export function PasswordPanel({ unlock, hasPassword, biometrics }: PasswordPanelProps) {
  const { lang, t } = useLanguage();
  const field = useRef<HTMLInputElement>(null);

  useEffect(() => {
    field.current?.focus();
    const focusOnReturn = () => {
      // Whoever is writing elsewhere goes on there.
      if (!document.activeElement?.closest("input, [role=dialog]")) field.current?.focus();
    };
    window.addEventListener("focus", focusOnReturn);
    return () => window.removeEventListener("focus", focusOnReturn);
  }, []);

  return (
    <>
      <PasswordField
        ref={field}
        label={t("login.passwordPlaceholder")}
        revealLabel={pick(lang, LOCK_SCREEN_TEXTS).showPassword}
        autoComplete={hasPassword ? "current-password" : "new-password"}
        value={unlock.password}
        onChange={(event) => unlock.setPassword(event.target.value)}
        error={unlock.error}
        action={
          biometrics.isEnabled && (
            <BiometricButton biometrics={biometrics} name={biometrics.isFace ? "Face ID" : "Touch ID"} />
          )
        }
      />
      <FieldError text={biometrics.error} />
    </>
  );
}

export function ConfirmationField({ unlock }: { unlock: Unlock }) {
  const { lang, t } = useLanguage();
  const { showPassword, cannotStore } = pick(lang, LOCK_SCREEN_TEXTS);
  return (
    <PasswordField
      label={t("login.confirmPlaceholder")}
      revealLabel={showPassword}
      autoComplete="new-password"
      value={unlock.confirmation}
      onChange={(event) => unlock.setConfirmation(event.target.value)}
      error={unlock.error === t("login.errorSetFailed") ? cannotStore : undefined}
    />
  );
}
