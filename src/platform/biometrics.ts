import { registerPlugin } from "@capacitor/core";

interface SecretAnswer {
  ok: boolean;
  error?: string;
}

/**
 * The phone's secret store: it gives a secret out only after a look at the face or a touch of the finger.
 * Without an account it keeps the journal's lock password. Outside the phone shell every call fails.
 */
export interface BiometricSecretStore {
  available(): Promise<{ available: boolean; biometryType: string }>;
  hasPassword(of?: { account?: string }): Promise<{ enabled: boolean }>;
  setPassword(secret: { password: string; account?: string; reason?: string }): Promise<SecretAnswer>;
  getPassword(of?: {
    account?: string;
    /** Shown in the prompt. */
    reason?: string;
  }): Promise<SecretAnswer & { password?: string; cancelled?: boolean }>;
  deletePassword(of?: { account?: string }): Promise<SecretAnswer>;
}

export const biometricSecrets = registerPlugin<BiometricSecretStore>("BiometricAuth");
