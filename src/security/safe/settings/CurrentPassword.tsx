import { useEffect } from "react";
import { useLanguage } from "#/i18n/context";
import { useStore } from "#/lib/store";
import { BiometryIcon, biometryName } from "../passwords/biometry";
import { SecretField } from "../passwords/SecretField";
import { safeBiometrics } from "../vault/biometrics";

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
  const { enrolled, biometryType } = useStore(safeBiometrics.state);
  useEffect(() => void safeBiometrics.look(), []);

  const fillFromSafeBiometrics = async () => {
    const password = await safeBiometrics.read();
    if (!password) return;
    onChange(password);
    onBiometrics(password);
  };
  const name = biometryName(biometryType, t("safe.biometricGeneric"));
  return (
    <SecretField
      owner="Quillaby Safe"
      label={t("safe.currentPasswordLabel")}
      placeholder={placeholder}
      autoComplete="current-password"
      value={value}
      onChange={(event) => onChange(event.target.value)}
      action={
        enrolled && (
          <button
            type="button"
            title={name}
            aria-label={name}
            onClick={() => void fillFromSafeBiometrics()}
            className="grid size-11 place-items-center text-accent-text"
          >
            <BiometryIcon biometryType={biometryType} />
          </button>
        )
      }
    />
  );
}
