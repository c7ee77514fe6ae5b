import { api } from "#/bridge/api";
import type { BiometricSecret } from "#/bridge/contract/lock";
import type { SafeBiometricStatus } from "#/bridge/contract/safe";
import { isPhone } from "#/lib/isPhone";
import { createStore } from "#/lib/store";

const NONE: SafeBiometricStatus = { available: false, enrolled: false, biometryType: "none" };

interface SecretCalls {
  status(): Promise<SafeBiometricStatus>;
  enable(password: string): Promise<unknown>;
  getPassword(): Promise<BiometricSecret>;
  disable(): Promise<unknown>;
}

/** A phone keeps a password behind a face or a finger. It is a help only: no failure here matters. */
function createKeptPassword(calls: SecretCalls) {
  const state = createStore(NONE);
  const ask = async <T>(call: () => Promise<T>): Promise<T | undefined> => {
    if (!isPhone()) return undefined;
    try {
      return await call();
    } catch (error) {
      console.error("The phone's secret store failed:", error);
      return undefined;
    }
  };
  const look = async (): Promise<SafeBiometricStatus> => {
    state.set((await ask(calls.status)) ?? NONE);
    return state.get();
  };
  return {
    /** What was found at the last look. */
    state,
    look,
    async keep(password: string): Promise<void> {
      if (!(await look()).available) return;
      await ask(() => calls.enable(password));
      await look();
    },
    async forget(): Promise<void> {
      await ask(calls.disable);
      state.set({ enrolled: false });
    },
    /** Asks for the face or the finger; nothing when it was called off. */
    async read(): Promise<string | undefined> {
      const secret = await ask(calls.getPassword);
      return secret?.ok ? secret.password : undefined;
    },
  };
}

export const safeBiometrics = createKeptPassword({
  status: () => api().safe.biometricStatus(),
  enable: (password) => api().safe.biometricEnable(password),
  getPassword: () => api().safe.biometricGetPassword(),
  disable: () => api().safe.biometricDisable(),
});

/** The same for the password of a single note. */
export const noteBiometrics = (id: string) =>
  createKeptPassword({
    status: () => api().safe.noteBiometricStatus(id),
    enable: (password) => api().safe.noteBiometricEnable(id, password),
    getPassword: () => api().safe.noteBiometricGetPassword(id),
    disable: () => api().safe.noteBiometricDisable(id),
  });
