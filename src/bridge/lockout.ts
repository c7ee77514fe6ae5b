import { readStoredJson, writeStoredJson } from "#/lib/storage";
import { settingOf } from "#/settings/defaults";
import type { LockoutBridge } from "./contract/lock";
import { inLockTurn, lockFound, renewLockCopy } from "./lockCopy";
import { settings } from "./settings";
import { MOBILE_STORAGE_KEYS } from "./storageKeys";

interface LockoutState {
  failedAttempts: number;
  /** Milliseconds since 1970. */
  lockedUntil: number | null;
}

const NO_FAILURES: LockoutState = { failedAttempts: 0, lockedUntil: null };

/** The longest wait whose number of failures is reached counts. */
export const LOCKOUT_TIERS = [
  { failures: 5, waitMs: 60_000 },
  { failures: 7, waitMs: 300_000 },
  { failures: 9, waitMs: 600_000 },
] as const;

/** Longer than the longest wait, the clock has been put back since it began: then it is over. */
const remainingOf = (lockedUntil: number | null) => {
  const remainingMs = Math.max(0, (lockedUntil ?? 0) - Date.now());
  return remainingMs > LOCKOUT_TIERS.at(-1)!.waitMs ? 0 : remainingMs;
};

const isEnabled = async () => settingOf(await settings.get(), "loginLockoutEnabled");
const readState = (): LockoutState => ({
  ...NO_FAILURES,
  ...readStoredJson<Partial<LockoutState>>(MOBILE_STORAGE_KEYS.lockout, {}),
});
const store = async (state: LockoutState): Promise<void> => {
  writeStoredJson(MOBILE_STORAGE_KEYS.lockout, state);
  await inLockTurn(renewLockCopy);
};

export const lockout: LockoutBridge = {
  status: async () => {
    await lockFound();
    const enabled = await isEnabled();
    const { failedAttempts, lockedUntil } = readState();
    const remainingMs = remainingOf(lockedUntil);
    return { isLocked: remainingMs > 0, remainingMs, failedAttempts, enabled };
  },
  recordFailure: async () => {
    await lockFound();
    const enabled = await isEnabled();
    // Read and written in one go: failures from two windows both count.
    const state = readState();
    const failedAttempts = state.failedAttempts + 1;
    const tier = enabled && LOCKOUT_TIERS.findLast(({ failures }) => failures <= failedAttempts);
    const remainingMs = tier ? tier.waitMs : 0;
    await store({ failedAttempts, lockedUntil: tier ? Date.now() + tier.waitMs : state.lockedUntil });
    return { isLocked: remainingMs > 0, remainingMs, failedAttempts };
  },
  reset: async () => {
    await store(NO_FAILURES);
    return true;
  },
};
