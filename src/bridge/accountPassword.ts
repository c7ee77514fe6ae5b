import { bytesToHex, hexToBytes } from "#/lib/bytes";
import { sha256Hex } from "#/lib/crypto/digest";
import { pbkdf2 } from "#/lib/crypto/pbkdf2";
import { randomBytes } from "#/lib/crypto/random";
import { askBackend } from "./askBackend";

/** A password never leaves the device: the online service gets its digest. */

const digestOf = async (password: string, salt: string) =>
  bytesToHex(await pbkdf2(password, hexToBytes(salt)));

/** The digest of a new password, under a salt of its own. */
export async function digestNewPassword(password: string): Promise<{ hash: string; salt: string }> {
  const salt = bytesToHex(randomBytes(32));
  return { hash: await digestOf(password, salt), salt };
}

/** The digest of an account's password in the form the account was made with; nothing when there is none. */
export async function digestAccountPassword(name: string, password: string): Promise<string | undefined> {
  const looked = await askBackend("GET", `/account/lookup/${encodeURIComponent(name)}`);
  const { salt, hash_version: version } = looked.data ?? {};
  if (!looked.success || typeof salt !== "string") return undefined;
  return version === "v1" ? sha256Hex(password + salt) : digestOf(password, salt);
}
