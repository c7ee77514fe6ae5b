import { useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { useLanguage } from "#/i18n/context";
import { isPhone } from "#/lib/isPhone";
import { pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import type { LoginCallbacks } from "./login";
import type { Lockout } from "./useLockout";
import type { Unlock } from "./useUnlock";

const ERRORS = {
  en: { login: "Login failed", refused: "Touch ID failed", thrown: "Touch ID error" },
  de: { login: "Login fehlgeschlagen", refused: "Touch ID fehlgeschlagen", thrown: "Touch ID Fehler" },
  es: { login: "Error al iniciar sesión", refused: "Touch ID ha fallado", thrown: "Error de Touch ID" },
  fr: { login: "Échec de la connexion", refused: "Touch ID a échoué", thrown: "Erreur de Touch ID" },
  it: { login: "Accesso non riuscito", refused: "Touch ID non riuscito", thrown: "Errore di Touch ID" },
};

const FAILURES_TO_FALL_BACK = 2;
/** On a Mac the system's prompt covers the screen: whoever came to type gets time to begin. */
const MAC_DELAY_MS = 5000;

interface BiometricsOptions extends Pick<LoginCallbacks, "onLogin"> {
  hasPassword: boolean;
  unlock: Unlock;
  lockout: Lockout;
}

/**
 * Opens the journal with the password that the device gives out for a face or a finger. The prompt comes by
 * itself once; after two failures the password is asked for.
 */
export function useBiometrics({ hasPassword, onLogin, unlock, lockout }: BiometricsOptions) {
  const errors = pick(useLanguage().lang, ERRORS);
  const [status, setStatus] = useState({ enabled: false, biometryType: "" });
  const [isPrompting, setIsPrompting] = useState(false);
  const [error, setError] = useState("");
  const [failures, setFailures] = useState(0);

  useEffect(() => {
    const ask = async () => {
      const answer = await api().touchId.status();
      if (answer) setStatus({ enabled: answer.enabled === true, biometryType: answer.biometryType });
    };
    ask().catch(() => undefined);
  }, []);

  const isAutomatic =
    (isPhone() || /mac/i.test(navigator.platform)) &&
    status.enabled &&
    hasPassword &&
    !unlock.isCodeStep &&
    failures < FAILURES_TO_FALL_BACK;

  const fail = (text: string) => {
    setError(text);
    setFailures((count) => count + 1);
  };

  const prompt = async () => {
    if (!status.enabled || isPrompting) return;
    setIsPrompting(true);
    setError("");
    try {
      if (await lockout.isWaiting()) return;
      const secret = await api().touchId.getPassword();
      if (!secret?.ok) return fail(secret?.cancelled ? "" : secret?.error || errors.refused);
      if (!secret.password) return fail(errors.refused);
      const result = await onLogin(secret.password);
      if (result.needs2FA) unlock.askForCode({ password: secret.password });
      else if (result.ok) await lockout.reset();
      else fail(errors.login);
    } catch (thrown) {
      fail((thrown as Error | undefined)?.message || errors.thrown);
    } finally {
      setIsPrompting(false);
    }
  };

  const latestPrompt = useLatest(prompt);
  const wasOffered = useRef(false);
  const isDue = isAutomatic && lockout.isKnown && !lockout.isLocked;
  useEffect(() => {
    if (!isDue || wasOffered.current) return;
    wasOffered.current = true;
    return whenSeen(() => void latestPrompt.current(), isPhone() ? 0 : MAC_DELAY_MS);
  }, [isDue, latestPrompt]);

  return {
    isEnabled: status.enabled,
    isFace: status.biometryType === "faceid",
    isAutomatic,
    isPrompting,
    isBlocked: isPrompting || lockout.isLocked,
    error,
    prompt,
    usePassword: () => setFailures(FAILURES_TO_FALL_BACK),
  };
}

export type Biometrics = ReturnType<typeof useBiometrics>;

/**
 * Acts after a delay, or at the first look at the page after that: a journal that closed in the background
 * would otherwise ask nobody. Answers how to call it off.
 */
function whenSeen(act: () => void, delay: number): () => void {
  const waiting = new AbortController();
  const look = () => {
    if (document.hidden) return;
    waiting.abort();
    act();
  };
  const timer = setTimeout(() => {
    document.addEventListener("visibilitychange", look, { signal: waiting.signal });
    look();
  }, delay);
  return () => {
    clearTimeout(timer);
    waiting.abort();
  };
}
