import { base32Encode } from "#/lib/crypto/base32";
import { randomBytes } from "#/lib/crypto/random";
import { hashSafeSecret, verifySafeSecret } from "#/lib/crypto/secretDigest";
import { verifyTotpWindow } from "#/lib/crypto/totp";
import { readStoredJson, writeStoredJson } from "#/lib/storage";
import type { ValueKey } from "#/lib/storedKeys";
import type { SafeBackupCode, SafeBridge, SafeSettings } from "../contract/safe";
import { keepTexts } from "../keptTexts";
import { ATTACHMENTS_FOLDER } from "./safeFiles";

const SETTINGS_KEY = "qb_safe_settings";
const CODES_KEY = "qb_safe_backup_codes";
const TOTP_KEY = "qb_safe_totp";

const isRecord = (text: string | undefined) => {
  try {
    const value: unknown = JSON.parse(text ?? "null");
    return typeof value === "object" && value !== null;
  } catch {
    return false;
  }
};

/** The settings know the password that closes the notes: the two must never part. */
const access = keepTexts({
  name: "safe-access",
  folder: `${ATTACHMENTS_FOLDER}/access`,
  timeKey: "qb_safe_saved_at",
  keys: [TOTP_KEY, CODES_KEY, "qb_safe_code_passwords", SETTINGS_KEY],
  isSound: (texts) => isRecord(texts[SETTINGS_KEY]),
});

const DEFAULTS: SafeSettings = {
  passwordEnabled: false,
  passwordHash: null,
  passwordSalt: null,
  autoCloseEnabled: false,
  autoCloseMinutes: 5,
};

interface SafeTotpState {
  /** Shown to an authenticator, not confirmed yet. */
  temp?: string;
  secret?: string;
  enabled?: boolean;
}

/** Local storage may be lost under an open page: before anything is read there, it comes back. */
const read = async <T>(key: ValueKey, fallback: T): Promise<T> => {
  await access.found();
  return readStoredJson(key, fallback);
};
const readSettings = async (): Promise<SafeSettings> => ({ ...DEFAULTS, ...(await read(SETTINGS_KEY, {})) });
const readTotp = async (): Promise<SafeTotpState> => ({ ...(await read(TOTP_KEY, {})) });
async function readCodes(): Promise<SafeBackupCode[]> {
  const codes = await read<unknown>(CODES_KEY, []);
  return Array.isArray(codes) ? codes : [];
}

/** The place of a code among those not used yet, or -1. */
async function findUnusedCode(codes: SafeBackupCode[], code: string): Promise<number> {
  for (const [i, { used, hash, salt }] of codes.entries()) {
    if (!used && (await verifySafeSecret(code, hash, salt))) return i;
  }
  return -1;
}

/** Takes every protection off the Safe. */
export const eraseSafeAccess = access.erase;

type AccessBridge = Pick<
  SafeBridge,
  | "getSafeSettings"
  | "updateSafeSettings"
  | "verifySafePassword"
  | "getBackupCodes"
  | "saveBackupCodes"
  | "verifyBackupCode"
  | "useBackupCode"
  | "setup2FA"
  | "verify2FA"
  | "check2FA"
  | "is2FAEnabled"
  | "disable2FA"
>;

/** The Safe's own protection: password, backup codes, second factor. */
export const safeAccess: AccessBridge = {
  getSafeSettings: readSettings,

  updateSafeSettings: async ({ password, passwordHash, ...patch }) => {
    const digest = password ? await hashSafeSecret(password) : undefined;
    await access.inTurn(async () => {
      const settings = await readSettings();
      settings.passwordEnabled = patch.passwordEnabled ?? settings.passwordEnabled;
      settings.autoCloseEnabled = patch.autoCloseEnabled ?? settings.autoCloseEnabled;
      settings.autoCloseMinutes = patch.autoCloseMinutes ?? settings.autoCloseMinutes;
      if (digest) Object.assign(settings, { passwordHash: digest.hash, passwordSalt: digest.salt });
      if (passwordHash === null) Object.assign(settings, { passwordHash: null, passwordSalt: null });
      await access.store({ [SETTINGS_KEY]: JSON.stringify(settings) });
    });
  },

  verifySafePassword: async (password) => {
    const { passwordHash, passwordSalt } = await readSettings();
    return Boolean(passwordHash && passwordSalt) && verifySafeSecret(password, passwordHash!, passwordSalt!);
  },

  getBackupCodes: readCodes,

  saveBackupCodes: async (codes) => {
    const digests = await Promise.all(codes.map(hashSafeSecret));
    const stored = digests.map((digest): SafeBackupCode => ({ ...digest, used: false }));
    await access.inTurn(() => access.store({ [CODES_KEY]: JSON.stringify(stored) }));
  },

  verifyBackupCode: async (code) => (await findUnusedCode(await readCodes(), code)) >= 0,

  useBackupCode: (code) =>
    access.inTurn(async () => {
      const codes = await readCodes();
      const found = codes[await findUnusedCode(codes, code)];
      if (!found) return;
      found.used = true;
      writeStoredJson(CODES_KEY, codes);
      // A device without room for the copy keeps nobody out who had the right code.
      await access.renew();
    }),

  setup2FA: async () => {
    const { qrCodeImage } = await import("#/platform/qrCode");
    const secret = base32Encode(randomBytes(20));
    const label = encodeURIComponent("Quillaby Safe");
    const qrCode = qrCodeImage(`otpauth://totp/${label}?secret=${secret}&issuer=Quillaby`);
    writeStoredJson(TOTP_KEY, { ...(await readTotp()), temp: secret });
    return { secret, qrCode };
  },

  verify2FA: async (token) => {
    const { temp } = await readTotp();
    if (!temp || !(await verifyTotpWindow(temp, token, 2))) return false;
    const state: SafeTotpState = { secret: temp, enabled: true };
    await access.inTurn(() => access.store({ [TOTP_KEY]: JSON.stringify(state) }));
    return true;
  },

  check2FA: async (token) => {
    const { secret } = await readTotp();
    return secret ? verifyTotpWindow(secret, token, 2) : false;
  },

  is2FAEnabled: async () => (await readTotp()).enabled === true,
  disable2FA: () => access.inTurn(() => access.store({ [TOTP_KEY]: undefined })),
};
