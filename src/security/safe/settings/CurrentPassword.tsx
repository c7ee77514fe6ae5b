import { useEffect, useState } from "react";
import type { SafeBiometricStatus } from "#/bridge/contract/safe";
import { useLanguage } from "#/i18n/context";
import { BiometryIcon, biometryName } from "../passwords/biometry";
import { SecretField } from "../passwords/SecretField";
import { safeBiometrics } from "../vault/safeBiometrics";

interface CurrentPasswordProps {
  placeholder: string;
  value: string;
  onChange: (password: string) => void;
  /** The device has given the password out: the action runs with it. */
  onBiometrics: (password: string) => void;
}

/** "Current Password", which a phone can fill in. */
export function CurrentPassword({ placeholder, value, onChange, onBiometrics }: CurrentPasswordProps) {
  const { t } = useLanguage();
  const [status, setStatus] = useState<SafeBiometricStatus>();
  useEffect(() => void safeBiometrics.status().then(setStatus), []);

  const fillFromSafeBiometrics = async () => {
    const password = await safeBiometrics.read();
    if (!password) return;
    onChange(password);
    onBiometrics(password);
  };
  const name = biometryName(status?.biometryType, t("safe.biometricGeneric"));
  return (
    <SecretField
      label={t("safe.currentPasswordLabel")}
      placeholder={placeholder}
      autoComplete="current-password"
      value={value}
      onChange={(event) => onChange(event.target.value)}
      action={
        status?.enrolled && (
          <button
            type="button"
            title={name}
            aria-label={name}
            onClick={() => void fillFromSafeBiometrics()}
            className="grid size-11 place-items-center text-accent-text"
          >
            <BiometryIcon biometryType={status.biometryType} />
          </button>
        )
      }
    />
  );
}
