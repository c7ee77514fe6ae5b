import { messageOr } from "#/lib/errorMessage";
import { biometricSecrets } from "#/platform/biometrics";
import type { BiometricSecret } from "../contract/lock";
import type { OkResult } from "../contract/results";
import type { SafeBiometricStatus, SafeBridge } from "../contract/safe";

const SAFE = { account: "safe-password", enable: "Face ID für den Safe aktivieren", open: "Safe entsperren" };
const noteOf = (id: string) => ({
  account: `safe-note-${id}`,
  enable: "Face ID für diese Notiz aktivieren",
  open: "Notiz entsperren",
});

const failure = (error: unknown) => ({
  ok: false as const,
  error: messageOr(error, "Biometric error"),
});

async function status({ account }: typeof SAFE): Promise<SafeBiometricStatus> {
  try {
    const { available, biometryType } = await biometricSecrets.available();
    if (available) {
      const { enabled } = await biometricSecrets.hasPassword({ account });
      return { available: true, enrolled: Boolean(enabled), biometryType };
    }
  } catch {
    // A browser has no secret store.
  }
  return { available: false, enrolled: false, biometryType: "none" };
}

const enable = ({ account, enable: reason }: typeof SAFE, password: string): Promise<OkResult> =>
  biometricSecrets.setPassword({ password, account, reason }).catch(failure);

const read = ({ account, open: reason }: typeof SAFE): Promise<BiometricSecret> =>
  biometricSecrets.getPassword({ account, reason }).catch(failure);

const disable = ({ account }: typeof SAFE): Promise<OkResult> =>
  biometricSecrets.deletePassword({ account }).catch(() => ({ ok: true }));

type SafeBiometricsBridge = Pick<
  SafeBridge,
  | "biometricStatus"
  | "biometricEnable"
  | "biometricGetPassword"
  | "biometricDisable"
  | "noteBiometricStatus"
  | "noteBiometricEnable"
  | "noteBiometricGetPassword"
  | "noteBiometricDisable"
>;

/** The Safe's password and those of single notes, kept in the phone's secret store. */
export const safeBiometrics: SafeBiometricsBridge = {
  biometricStatus: () => status(SAFE),
  biometricEnable: (password) => enable(SAFE, password),
  biometricGetPassword: () => read(SAFE),
  biometricDisable: () => disable(SAFE),
  noteBiometricStatus: (id) => status(noteOf(id)),
  noteBiometricEnable: (id, password) => enable(noteOf(id), password),
  noteBiometricGetPassword: (id) => read(noteOf(id)),
  noteBiometricDisable: (id) => disable(noteOf(id)),
};
