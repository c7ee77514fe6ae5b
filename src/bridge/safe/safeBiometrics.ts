import { messageOr } from "#/lib/errorMessage";
import { biometricSecrets } from "#/platform/biometrics";
import type { BiometricSecret } from "../contract/lock";
import type { OkResult } from "../contract/results";
import type { SafeBiometricStatus, SafeBridge } from "../contract/safe";
import { inSettingsLanguage } from "../inSettingsLanguage";

/** What the phone says above its question, when a password is kept and when it is asked for. */
const PROMPTS = {
  de: {
    safe: { enable: "Face ID für den Safe aktivieren", open: "Safe entsperren" },
    note: { enable: "Face ID für diese Notiz aktivieren", open: "Notiz entsperren" },
  },
  en: {
    safe: { enable: "Enable biometric unlock for the Safe", open: "Unlock the Safe" },
    note: { enable: "Enable biometric unlock for this note", open: "Unlock the note" },
  },
  es: {
    safe: { enable: "Activar la biometría para la caja fuerte", open: "Abrir la caja fuerte" },
    note: { enable: "Activar la biometría para esta nota", open: "Desbloquear la nota" },
  },
  fr: {
    safe: { enable: "Activer la biométrie pour le coffre-fort", open: "Ouvrir le coffre-fort" },
    note: { enable: "Activer la biométrie pour cette note", open: "Déverrouiller la note" },
  },
  it: {
    safe: { enable: "Attiva la biometria per la cassaforte", open: "Apri la cassaforte" },
    note: { enable: "Attiva la biometria per questa nota", open: "Sblocca la nota" },
  },
};

interface Secret {
  account: string;
  /** Which of the prompts. */
  kind: "safe" | "note";
}

const SAFE: Secret = { account: "safe-password", kind: "safe" };
const noteOf = (id: string): Secret => ({ account: `safe-note-${id}`, kind: "note" });
const promptsOf = ({ kind }: Secret) => inSettingsLanguage(PROMPTS)[kind];

const failure = (error: unknown) => ({
  ok: false as const,
  error: messageOr(error, "Biometric error"),
});

async function status({ account }: Secret): Promise<SafeBiometricStatus> {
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

const enable = (secret: Secret, password: string): Promise<OkResult> =>
  biometricSecrets
    .setPassword({ password, account: secret.account, reason: promptsOf(secret).enable })
    .catch(failure);

const read = (secret: Secret): Promise<BiometricSecret> =>
  biometricSecrets.getPassword({ account: secret.account, reason: promptsOf(secret).open }).catch(failure);

const disable = ({ account }: Secret): Promise<OkResult> =>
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
