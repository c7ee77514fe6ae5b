import { api } from "#/bridge/api";
import type { SafeBiometricStatus } from "#/bridge/contract/safe";
import { isPhone } from "#/lib/isPhone";

const NONE: SafeBiometricStatus = { available: false, enrolled: false, biometryType: "none" };

/** A phone keeps a note's password behind a face or a finger. It is a help only: no failure here matters. */
export const noteBiometrics = {
  async status(id: string): Promise<SafeBiometricStatus> {
    if (!isPhone() || typeof api().safe.noteBiometricStatus !== "function") return NONE;
    return api()
      .safe.noteBiometricStatus(id)
      .catch(() => NONE);
  },

  async keep(id: string, password: string): Promise<void> {
    if (!(await noteBiometrics.status(id)).available) return;
    await api()
      .safe.noteBiometricEnable(id, password)
      .catch(() => undefined);
  },

  async forget(id: string): Promise<void> {
    if (!isPhone() || typeof api().safe.noteBiometricDisable !== "function") return;
    await api()
      .safe.noteBiometricDisable(id)
      .catch(() => undefined);
  },

  async read(id: string): Promise<string | undefined> {
    const secret = await api()
      .safe.noteBiometricGetPassword(id)
      .catch(() => undefined);
    return secret?.ok ? secret.password : undefined;
  },
};
