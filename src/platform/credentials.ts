import { Capacitor, registerPlugin } from "@capacitor/core";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";
import { randomBytes } from "#/lib/crypto/random";

/** Small secrets that stay on this device: no backup and no local storage ever holds them. */
export interface CredentialStore {
  read(name: string): Promise<string | undefined>;
  /** Answers once the secret is stored. */
  store(name: string, secret: string): Promise<void>;
  delete(name: string): Promise<void>;
}

/** The shell's key chain. It asks for no face and no finger, or every sync would. */
interface KeyChain {
  get(of: { name: string }): Promise<{ value?: string | null }>;
  set(secret: { name: string; value: string }): Promise<void>;
  remove(of: { name: string }): Promise<void>;
}

const KEY_CHAIN = "CredentialStore";
const keyChain = registerPlugin<KeyChain>(KEY_CHAIN);

const ofShell: CredentialStore = {
  read: async (name) => (await keyChain.get({ name })).value ?? undefined,
  store: (name, value) => keyChain.set({ name, value }),
  delete: (name) => keyChain.remove({ name }),
};

interface ClosedSecret {
  /** Can't be taken out of the browser: who copies the database has nothing. */
  key: CryptoKey;
  iv: string;
  closed: string;
}

const SECRETS = "secrets";

function openDatabase(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open("quillaby-credentials", 1);
    request.onupgradeneeded = () => request.result.createObjectStore(SECRETS);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error("The credential store can't be opened"));
  });
}

async function inSecrets<T>(
  mode: IDBTransactionMode,
  ask: (secrets: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  const database = await openDatabase();
  try {
    return await new Promise<T>((resolve, reject) => {
      const transaction = database.transaction(SECRETS, mode);
      const request = ask(transaction.objectStore(SECRETS));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error ?? new Error("The credential store refused"));
    });
  } finally {
    database.close();
  }
}

const ofBrowser: CredentialStore = {
  async read(name) {
    const found = (await inSecrets("readonly", (secrets) => secrets.get(name))) as ClosedSecret | undefined;
    if (!found) return undefined;
    const way = { name: "AES-GCM", iv: base64ToBytes(found.iv) };
    return new TextDecoder().decode(await crypto.subtle.decrypt(way, found.key, base64ToBytes(found.closed)));
  },
  async store(name, secret) {
    const key = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
      "encrypt",
      "decrypt",
    ]);
    const iv = randomBytes(12);
    const closed = await crypto.subtle.encrypt(
      { name: "AES-GCM", iv },
      key,
      new TextEncoder().encode(secret),
    );
    const record: ClosedSecret = {
      key,
      iv: bytesToBase64(iv),
      closed: bytesToBase64(new Uint8Array(closed)),
    };
    await inSecrets("readwrite", (secrets) => secrets.put(record, name));
  },
  async delete(name) {
    await inSecrets("readwrite", (secrets) => secrets.delete(name));
  },
};

/** The shell's store where it has one; else a database whose key never leaves the browser. */
const store = (): CredentialStore => (Capacitor.isPluginAvailable(KEY_CHAIN) ? ofShell : ofBrowser);

export const credentials: CredentialStore = {
  read: (name) => store().read(name),
  store: (name, secret) => store().store(name, secret),
  delete: (name) => store().delete(name),
};
