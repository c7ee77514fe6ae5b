import { base32Encode } from "#/lib/crypto/base32";
import { randomBytes, randomText } from "#/lib/crypto/random";
import { hashSafeSecret, type SecretDigest, verifySafeSecret } from "#/lib/crypto/secretDigest";
import { verifyTotpWindow } from "#/lib/crypto/totp";
import { SECURITY } from "#/lib/config";
import { errorMessage } from "#/lib/errorMessage";
import { readStoredJson, writeStoredJson } from "#/lib/storage";
import type { TwoFactorBridge } from "./contract/lock";
import { inLockTurn, renewLockCopy, storeLock } from "./lockCopy";
import { security } from "./security";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

const KEY = MOBILE_STORAGE_KEYS.secondFactor;
const BACKUP_CODE_ALPHABET = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

interface TwoFactorState {
  /** Shown to an authenticator, not confirmed yet. */
  temp?: string;
  secret?: string;
  enabled?: boolean;
  /** Codes not used yet. Early journals kept the codes themselves. */
  backups?: (SecretDigest | string)[];
}

const readState = (): TwoFactorState => ({ ...readStoredJson<TwoFactorState>(KEY, {}) });
const store = (state: TwoFactorState) => storeLock({ [KEY]: JSON.stringify(state) });

/** The place of a backup code among those not used yet, or -1. */
async function findBackupCode(backups: (SecretDigest | string)[], token: string): Promise<number> {
  const code = token.trim().toUpperCase();
  const matches = await Promise.all(
    backups.map(async (backup) =>
      typeof backup === "string" ? backup === code : verifySafeSecret(code, backup.hash, backup.salt),
    ),
  );
  return matches.indexOf(true);
}

/** Checks and changes take turns, so that one backup code never opens twice. */
async function inTurn<T>(name: keyof TwoFactorBridge, work: () => Promise<T>) {
  try {
    return await inLockTurn(work);
  } catch (error) {
    console.error(`twofactor.${name} error`, error);
    return { ok: false as const, error: errorMessage(error) };
  }
}

export const twofactor: TwoFactorBridge = {
  generateTemp: async (label) => {
    const base32 = base32Encode(randomBytes(20));
    const issuer = encodeURIComponent(SECURITY.TOTP.issuer);
    const account = encodeURIComponent(label || SECURITY.TOTP.issuer);
    writeStoredJson(KEY, { ...readState(), temp: base32 });
    return { otpauthUrl: `otpauth://totp/${account}?secret=${base32}&issuer=${issuer}`, base32 };
  },

  confirmEnable: (secret, token) =>
    inTurn("confirmEnable", async () => {
      if (!(await verifyTotpWindow(secret, token))) return { ok: false, error: "invalid_token" };
      const codes = Array.from({ length: SECURITY.BACKUP_CODES_COUNT }, () =>
        randomText(BACKUP_CODE_ALPHABET, 8),
      );
      const backups = await Promise.all(codes.map(hashSafeSecret));
      await store({ secret, enabled: true, backups });
      return { ok: true, backups: codes };
    }),

  status: async () => ({ enabled: readState().enabled === true }),

  verify: (token) =>
    inTurn("verify", async () => {
      const state = readState();
      if (!state.enabled || !state.secret) return { ok: false, error: "not_enabled" };
      if (await verifyTotpWindow(state.secret, token)) return { ok: true, method: "totp" };
      const backups = state.backups ?? [];
      const used = await findBackupCode(backups, token);
      if (used < 0) return { ok: false, error: "invalid" };
      writeStoredJson(KEY, { ...state, backups: backups.toSpliced(used, 1) });
      // A device without room for the copy keeps nobody out who had the right code.
      await renewLockCopy();
      return { ok: true, method: "backup" };
    }),

  disable: (password, token) =>
    inTurn("disable", async () => {
      if (!(await security.verifyPassword(password))) return { ok: false, error: "bad_password" };
      const { enabled, secret, backups = [] } = readState();
      if (!enabled || !secret) return { ok: false, error: "not_enabled" };
      const isAccepted =
        (await verifyTotpWindow(secret, token, 1)) || (await findBackupCode(backups, token)) >= 0;
      if (!isAccepted) return { ok: false, error: "invalid_token" };
      await store({});
      return { ok: true };
    }),
};
