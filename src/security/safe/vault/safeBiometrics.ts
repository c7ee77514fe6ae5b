import { api } from "#/bridge/api";
import type { SafeBiometricStatus } from "#/bridge/contract/safe";
import { isPhone } from "#/lib/isPhone";

const NONE: SafeBiometricStatus = { available: false, enrolled: false, biometryType: "none" };

/** A phone keeps the Safe's password behind a face or a finger. It is a help only: no failure here matters. */
export const safeBiometrics = {
  async status(): Promise<SafeBiometricStatus> {
    if (!isPhone() || typeof api().safe.biometricStatus !== "function") return NONE;
    return api()
      .safe.biometricStatus()
      .catch(() => NONE);
  },

  /** A new password is kept at once wherever the device can. */
  async keep(password: string): Promise<void> {
    if (!(await safeBiometrics.status()).available) return;
    await api()
      .safe.biometricEnable(password)
      .catch(() => undefined);
  },

  async forget(): Promise<void> {
    if (!isPhone() || typeof api().safe.biometricDisable !== "function") return;
    await api()
      .safe.biometricDisable()
      .catch(() => undefined);
  },

  /** Asks for the face or the finger; nothing when it was called off. */
  async read(): Promise<string | undefined> {
    const secret = await api()
      .safe.biometricGetPassword()
      .catch((error: unknown) => console.error("Biometric unlock failed:", error));
    return secret?.ok ? secret.password : undefined;
  },
};
