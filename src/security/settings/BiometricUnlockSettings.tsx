import { useEffect, useState } from "react";
import { api } from "#/bridge/api";
import type { OkResult } from "#/bridge/contract/results";
import { messageOr } from "#/lib/errorMessage";
import { useLatest } from "#/lib/useLatest";
import { getPlatformLabel } from "#/settings/platformLabel";
import { classNames } from "#/ui/classNames";
import { SwitchRow } from "#/ui/SwitchRow";
import { biometricLabel, biometricTexts } from "./biometricTexts";

interface BiometricUnlockSettingsProps {
  lang: string;
  /** The page asks for the password, checks it and hands it to `window.__touchIdEnableWithPassword`. */
  onPasswordRequired: () => void;
}

/** Lets a finger or a face open the journal in place of the password. */
export function BiometricUnlockSettings({ lang, onPasswordRequired }: BiometricUnlockSettingsProps) {
  const [isLoading, setLoading] = useState(true);
  const [isAvailable, setAvailable] = useState(false);
  const [isEnabled, setEnabled] = useState(false);
  const [biometryType, setBiometryType] = useState("");
  /** What the device said, for those who look for the reason. */
  const [diagnosis, setDiagnosis] = useState<unknown>();
  const [message, setMessage] = useState<{ text: string; isError: boolean } | null>(null);
  const texts = biometricTexts(lang, biometricLabel(lang, biometryType));

  useEffect(() => {
    let isHere = true;
    const load = async () => {
      const { touchId } = api();
      const answer = await touchId.available();
      if (isHere) setDiagnosis(answer);
      const status = await touchId.status();
      if (!isHere) return;
      setAvailable(Boolean(status?.available));
      setEnabled(Boolean(status?.enabled));
      setBiometryType(status?.biometryType ?? "");
    };
    load()
      .catch((error: unknown) => console.error("touchId status error", error))
      .finally(() => isHere && setLoading(false));
    return () => {
      isHere = false;
    };
  }, []);

  const enableBiometricWithPassword = async (password: string): Promise<OkResult> => {
    try {
      const answer = await api().touchId.enable(password);
      if (!answer?.ok) return { ok: false, error: answer?.error || texts.error };
      setEnabled(true);
      setMessage({ text: texts.enableSuccess, isError: false });
      return { ok: true };
    } catch (error) {
      return { ok: false, error: messageOr(error, texts.error) };
    }
  };
  const latest = useLatest(enableBiometricWithPassword);
  useEffect(() => {
    // It stays: the page's prompt may outlive this panel.
    window.__touchIdEnableWithPassword = (password) => latest.current(password);
  }, [latest]);

  const toggleBiometricUnlock = async () => {
    setMessage(null);
    if (!isEnabled) return onPasswordRequired();
    try {
      const answer = await api().touchId.disable();
      if (answer?.ok) {
        setEnabled(false);
        setMessage({ text: texts.disableSuccess, isError: false });
      } else setMessage({ text: answer?.error || texts.error, isError: true });
    } catch {
      setMessage({ text: texts.error, isError: true });
    }
  };

  if (isLoading) return <p className="text-label text-text-secondary">{texts.loading}</p>;
  if (!isAvailable) {
    return (
      <div className="text-label text-text-secondary">
        <p>{texts.notAvailable}</p>
        {diagnosis !== undefined && (
          <details className="mt-1 text-small text-text-tertiary">
            <summary className="cursor-pointer">Debug:</summary>
            <pre className="whitespace-pre-wrap select-text">{JSON.stringify(diagnosis, null, 2)}</pre>
          </details>
        )}
      </div>
    );
  }
  return (
    <div>
      <SwitchRow
        name={
          <>
            {texts.title}
            <span className="ml-2 rounded-full bg-accent-muted px-2 py-0.5 text-small">
              {getPlatformLabel()}
            </span>
          </>
        }
        hint={texts.desc}
        checked={isEnabled}
        onChange={() => void toggleBiometricUnlock()}
      />
      <p
        role={message?.isError ? "alert" : "status"}
        className={classNames(
          "mt-2 text-label empty:hidden",
          message?.isError ? "text-danger" : "text-success",
        )}
      >
        {message?.text}
      </p>
    </div>
  );
}
