import { base32Encode } from "#/lib/crypto/base32";
import { randomBytes } from "#/lib/crypto/random";
import { hashSafeSecret, verifySafeSecret } from "#/lib/crypto/secretDigest";
import { verifyTotpWindow } from "#/lib/crypto/totp";
import { errorName } from "#/lib/errorMessage";
import { inTurnAcrossWindows } from "#/lib/queue";
import { noteText, readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { dataFiles } from "#/platform/files";
import type { SafeBackupCode, SafeBridge, SafeSettings } from "../contract/safe";

/** Here the settings lay before they had a file, and other windows hear of each change. */
const SETTINGS_KEY = "qb_safe_settings";
/**
 * Beside the notes: the settings know the password that closes them, and what a browser keeps in local storage
 * is gone when it crashes within seconds.
 */
const SETTINGS_FILE = "store/safe-settings.json";
const CODES_KEY = "qb_safe_backup_codes";
const TOTP_KEY = "qb_safe_totp";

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

async function readSettings(): Promise<SafeSettings> {
  try {
    const stored: unknown = JSON.parse((await dataFiles.readText(SETTINGS_FILE)) ?? "null");
    if (typeof stored === "object" && stored) return { ...DEFAULTS, ...stored };
  } catch (error) {
    console.error("The file of the Safe's settings can't be read:", errorName(error));
  }
  return { ...DEFAULTS, ...readStoredJson<Partial<SafeSettings>>(SETTINGS_KEY, {}) };
}
const readCodes = () => readStoredJson<SafeBackupCode[]>(CODES_KEY, []);
const readTotp = (): SafeTotpState => ({ ...readStoredJson<SafeTotpState>(TOTP_KEY, {}) });

/** The place of a code among those not used yet, or -1. */
async function findUnusedCode(codes: SafeBackupCode[], code: string): Promise<number> {
  for (const [i, { used, hash, salt }] of codes.entries()) {
    if (!used && (await verifySafeSecret(code, hash, salt))) return i;
  }
  return -1;
}

/** Takes every protection off the Safe. */
export function clearSafeAccess(): void {
  for (const key of [SETTINGS_KEY, CODES_KEY, TOTP_KEY] as const) removeStored(key);
}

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
    await inTurnAcrossWindows("safe-settings", async () => {
      const settings = await readSettings();
      settings.passwordEnabled = patch.passwordEnabled ?? settings.passwordEnabled;
      settings.autoCloseEnabled = patch.autoCloseEnabled ?? settings.autoCloseEnabled;
      settings.autoCloseMinutes = patch.autoCloseMinutes ?? settings.autoCloseMinutes;
      if (digest) Object.assign(settings, { passwordHash: digest.hash, passwordSalt: digest.salt });
      if (passwordHash === null) Object.assign(settings, { passwordHash: null, passwordSalt: null });
      const text = JSON.stringify(settings);
      await dataFiles.write(SETTINGS_FILE, text);
      noteText(SETTINGS_KEY, text);
    });
  },

  verifySafePassword: async (password) => {
    const { passwordHash, passwordSalt } = await readSettings();
    return Boolean(passwordHash && passwordSalt) && verifySafeSecret(password, passwordHash!, passwordSalt!);
  },

  getBackupCodes: async () => readCodes(),

  saveBackupCodes: async (codes) => {
    const digests = await Promise.all(codes.map(hashSafeSecret));
    writeStoredJson(
      CODES_KEY,
      digests.map((digest): SafeBackupCode => ({ ...digest, used: false })),
    );
  },

  verifyBackupCode: async (code) => (await findUnusedCode(readCodes(), code)) >= 0,

  useBackupCode: (code) =>
    inTurnAcrossWindows("safe-codes", async () => {
      const codes = readCodes();
      const found = codes[await findUnusedCode(codes, code)];
      if (!found) return;
      found.used = true;
      writeStoredJson(CODES_KEY, codes);
    }),

  setup2FA: async () => {
    const { qrCodeImage } = await import("#/platform/qrCode");
    const secret = base32Encode(randomBytes(20));
    const label = encodeURIComponent("Quillaby Safe");
    const qrCode = qrCodeImage(`otpauth://totp/${label}?secret=${secret}&issuer=Quillaby`);
    writeStoredJson(TOTP_KEY, { ...readTotp(), temp: secret });
    return { secret, qrCode };
  },

  verify2FA: async (token) => {
    const { temp } = readTotp();
    if (!temp || !(await verifyTotpWindow(temp, token, 2))) return false;
    writeStoredJson(TOTP_KEY, { secret: temp, enabled: true } satisfies SafeTotpState);
    return true;
  },

  check2FA: async (token) => {
    const { secret } = readTotp();
    return secret ? verifyTotpWindow(secret, token, 2) : false;
  },

  is2FAEnabled: async () => readTotp().enabled === true,
  disable2FA: async () => removeStored(TOTP_KEY),
};
