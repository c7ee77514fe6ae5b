import { api } from "#/bridge/api";
import { betaTracking } from "#/lib/usageFlags";
import { takeNewPassword } from "#/sync/takeNewPassword";
import type { FirstFactor } from "./lockScreen/login";

/** A finger or a face opens the journal with the password kept for it: that has to be the new one. */
async function renewBiometrics(password: string): Promise<void> {
  try {
    const { touchId } = api();
    if (!(await touchId.status())?.enabled) return;
    // With the old password it would ask at every lock, and never open.
    if (!(await touchId.enable(password))?.ok) await touchId.disable();
  } catch (error) {
    console.error("Biometric unlock keeps the old password:", error);
  }
}

/**
 * The only way to a new password for the journal, against the old one or in place of the pattern. Answers
 * false when that was wrong. Whatever keeps the password takes the new one; a failure there stops nobody.
 */
export async function changePassword(old: FirstFactor, next: string): Promise<boolean> {
  const { security } = api();
  const isChanged = await ("points" in old
    ? security.removePatternLock(old.points, next)
    : security.changePassword(old.password, next));
  if (!isChanged) return false;
  const before = "password" in old ? old.password : undefined;
  await Promise.all([renewBiometrics(next), takeNewPassword(next, before)]);
  if (before !== undefined) betaTracking.passwordChanged();
  return true;
}
