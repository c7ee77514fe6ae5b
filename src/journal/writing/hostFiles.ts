import { api } from "#/bridge/api";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { decryptBytes, encryptBytes } from "#/lib/crypto/encryptBytes";
import { randomBytes } from "#/lib/crypto/random";
import { inTurnAcrossWindows } from "#/lib/queue";
import { dataFiles } from "#/platform/files";
import type { UnsavedFiles } from "./putDownFile";

const KEY_NAME = "unsavedTextKey";
const isKey = (value: unknown): value is string =>
  typeof value === "string" && /^[A-Za-z0-9+/]{43}=$/.test(value);

/** Asked for anew each time: a journal that was reset or restored has another key, or none yet. */
async function readKey(): Promise<CryptoKey> {
  const { secureSettings } = api();
  const key = await inTurnAcrossWindows(KEY_NAME, async () => {
    const kept = await secureSettings.get(KEY_NAME);
    if (isKey(kept)) return kept;
    await secureSettings.set(KEY_NAME, bytesToBase64(randomBytes(32)));
    return secureSettings.get(KEY_NAME);
  });
  if (!isKey(key)) throw new Error("The host keeps no key for unsaved texts");
  return crypto.subtle.importKey("raw", base64ToBytes(key), "AES-GCM", false, ["encrypt", "decrypt"]);
}

/**
 * A desktop host keeps the journal under its own lock. What isn't saved yet lies outside of it, so it is
 * encrypted, and its key lies inside: only the open journal can read it.
 */
export const hostFiles: UnsavedFiles = {
  list: dataFiles.list,
  delete: dataFiles.delete,
  write: async (path, text) =>
    dataFiles.write(path, await encryptBytes(await readKey(), new TextEncoder().encode(text))),
  async readText(path) {
    const file = await dataFiles.read(path);
    const text = file && (await decryptBytes(await readKey(), file));
    if (file && !text) throw new Error("The unsaved text belongs to another journal");
    return text && new TextDecoder().decode(text);
  },
};
