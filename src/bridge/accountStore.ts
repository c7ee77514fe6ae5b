import type { AccountUser } from "./contract/account";
import { plainRecord } from "#/lib/plainRecord";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";

const STORE_KEY = "quillaby_user_account_store";

/** Who is signed in on this phone, as the online service named them. */
interface StoredAccount {
  session_token?: string;
  expires_at?: string | undefined;
  user_id?: number | string;
  username?: string;
  email?: string;
}

export const readAccount = (): StoredAccount => plainRecord(readStoredJson(STORE_KEY, null));

export function keepAccount(change: StoredAccount): void {
  writeStoredJson(STORE_KEY, { ...readAccount(), ...change });
}

export const keepUser = ({ id, username, email }: AccountUser): void =>
  keepAccount({ user_id: id, username, ...(email === undefined ? {} : { email }) });

export const forgetAccount = (): void => removeStored(STORE_KEY);
