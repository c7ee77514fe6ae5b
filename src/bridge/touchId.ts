import { biometricSecrets } from "#/platform/biometrics";
import type { BiometricBridge } from "./contract/lock";

/** In a plain browser every call of the secret store fails: that is an answer, too. */
const failure = (error: unknown) => ({
  ok: false as const,
  error: (error as Error | undefined)?.message || "Biometric error",
});

export const touchId: BiometricBridge = {
  available: () => biometricSecrets.available().catch(() => ({ available: false, biometryType: "none" })),
  status: async () => {
    try {
      const { available, biometryType } = await biometricSecrets.available();
      if (!available) return { available: false, enabled: false, biometryType };
      const { enabled } = await biometricSecrets.hasPassword();
      return { available: true, enabled: Boolean(enabled), biometryType };
    } catch {
      return { available: false, enabled: false, biometryType: "none" };
    }
  },
  enable: (password) => biometricSecrets.setPassword({ password }).catch(failure),
  disable: () => biometricSecrets.deletePassword().catch(failure),
  getPassword: () => biometricSecrets.getPassword().catch(failure),
};
