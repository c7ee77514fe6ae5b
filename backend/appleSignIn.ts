import { createPublicKey, type JsonWebKey, randomBytes, verify } from "node:crypto";
import {
  type Account,
  accountOf,
  createAccount,
  findAccount,
  hashSecret,
  openSession,
  userOf,
} from "./accounts";
import type { BackendData } from "./data";
import { RefusedRequest, type Route, SUCCESS, textField } from "./route";

declare module "./data" {
  interface BackendTables {
    /**
     * Apple's public keys as https://appleid.apple.com/auth/keys lists them, entered by hand. Without them nobody
     * gets in by Apple.
     */
    appleKeys?: (JsonWebKey & { kid: string })[];
  }
}

const ISSUER = "https://appleid.apple.com";
/** The address of the apps that ask Apple. */
const AUDIENCE = "app.quillaby.journal";

interface Identity {
  sub: string;
  email?: string;
}

const readPart = (part: string) =>
  JSON.parse(Buffer.from(part, "base64url").toString("utf8")) as Record<string, unknown>;

/** Who Apple says somebody is; everything that it hasn't signed for this app is refused. */
function identityOf({ tables }: BackendData, token: string): Identity {
  try {
    const [head = "", claims = "", signature = ""] = token.split(".");
    const { kid, alg } = readPart(head);
    const key = tables.appleKeys?.find((one) => one.kid === kid);
    const { iss, aud, exp, sub, email } = readPart(claims);
    const isSigned =
      alg === "RS256" &&
      key !== undefined &&
      verify(
        "RSA-SHA256",
        Buffer.from(`${head}.${claims}`),
        createPublicKey({ key, format: "jwk" }),
        Buffer.from(signature, "base64url"),
      );
    const isCurrent =
      iss === ISSUER && aud === AUDIENCE && typeof exp === "number" && exp * 1000 > Date.now();
    if (isSigned && isCurrent && typeof sub === "string")
      return { sub, ...(typeof email === "string" ? { email: email.toLowerCase() } : {}) };
  } catch {
    // Not a token of Apple's.
  }
  throw new RefusedRequest(401, "apple_failed");
}

const findLinked = ({ tables }: BackendData, { sub }: Identity) =>
  tables.accounts?.find(({ apple_id }) => apple_id === sub);

function freeUsername(data: BackendData, email: string): string {
  const stem = (email.split("@")[0] ?? "").replace(/[^a-z0-9_]/g, "").slice(0, 14) || "quillaby";
  for (let name = stem.padEnd(3, "_"); ; name = `${stem}_${randomBytes(2).toString("hex")}`)
    if (!findAccount(data, name)) return name;
}

/** An account without a password of its own: a forgotten one, asked for by e-mail, gives it one. */
async function createWithApple(data: BackendData, { sub, email }: Identity): Promise<Account> {
  if (!email) throw new RefusedRequest(400, "apple_failed");
  const salt = randomBytes(32).toString("hex");
  const secret = await hashSecret(randomBytes(32).toString("hex"));
  // Somebody else may have this address by now; their account opens only with its own password.
  if (findAccount(data, email)) throw new RefusedRequest(409, "Email already registered");
  const username = freeUsername(data, email);
  return createAccount(data, { username, email, salt, secret, hash_version: "v2", apple_id: sub });
}

export const APPLE_ROUTES: Record<string, Route> = {
  "POST /account/apple": async ({ body, data }) => {
    const identity = identityOf(data, textField(body, "identity_token"));
    const account = findLinked(data, identity) ?? (await createWithApple(data, identity));
    if (account.suspended) throw new RefusedRequest(403, "ACCOUNT_SUSPENDED");
    const session = openSession(data, account);
    await data.save();
    return { body: { success: true, user: userOf(account), session } };
  },
  "POST /account/apple-link": async ({ body, data, token }) => {
    const account = accountOf(data, token);
    const identity = identityOf(data, textField(body, "identity_token"));
    const linked = findLinked(data, identity);
    if (linked && linked !== account) throw new RefusedRequest(409, "apple_already_linked");
    account.apple_id = identity.sub;
    await data.save();
    return SUCCESS;
  },
};
