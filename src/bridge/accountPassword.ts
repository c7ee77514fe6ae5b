import { bytesToHex, hexToBytes } from "#/lib/bytes";
import { sha256Hex } from "#/lib/crypto/digest";
import { pbkdf2 } from "#/lib/crypto/pbkdf2";
import { randomBytes } from "#/lib/crypto/random";
import { messageOr } from "#/lib/errorMessage";
import { requestBackend } from "#/platform/backend";
import type { SuccessResult } from "./contract/results";

/** A password never leaves the device: the online service gets its digest. */

const digestOf = async (password: string, salt: string) =>
  bytesToHex(await pbkdf2(password, hexToBytes(salt)));

/** The digest of a new password, under a salt of its own. */
export async function digestNewPassword(password: string): Promise<{ hash: string; salt: string }> {
  const salt = bytesToHex(randomBytes(32));
  return { hash: await digestOf(password, salt), salt };
}

/**
 * The digest of an account's password in the form the account was made with. Fails in the service's place when
 * that couldn't be asked for the form: being offline is no wrong password.
 */
export async function digestAccountPassword(
  name: string,
  password: string,
): Promise<SuccessResult<{ digest: string }>> {
  try {
    const path = `/account/lookup/${encodeURIComponent(name)}`;
    const { ok, status, body } = await requestBackend("GET", path);
    if (!body || status >= 500) return { success: false, error: "Network error" };
    const { salt, hash_version: version } = body;
    if (!ok || typeof salt !== "string") return { success: false, error: "Invalid username or password" };
    const digest = version === "v1" ? await sha256Hex(password + salt) : await digestOf(password, salt);
    return { success: true, digest };
  } catch (error) {
    return { success: false, error: messageOr(error, "Network error") };
  }
}
