import { api } from "#/bridge/api";
import type { PasskeyAssertion, PasskeyRequestOptions } from "#/bridge/contract/lock";
import { base64ToBytes, bytesToBase64 } from "#/lib/bytes";

function base64UrlToBytes(text: string): Uint8Array<ArrayBuffer> {
  const base64 = text.replaceAll("-", "+").replaceAll("_", "/");
  return base64ToBytes(base64.padEnd(Math.ceil(base64.length / 4) * 4, "="));
}

/** The host names challenge and credentials as texts; the web view wants bytes. */
function readOptions({ challenge, allowCredentials, ...options }: PasskeyRequestOptions) {
  return {
    ...options,
    challenge: base64UrlToBytes(challenge),
    ...(Array.isArray(allowCredentials) && {
      allowCredentials: allowCredentials.map(({ id, type }) => ({ id: base64UrlToBytes(id), type })),
    }),
  };
}

function describe(credential: PublicKeyCredential, challenge: Uint8Array<ArrayBuffer>): PasskeyAssertion {
  const base64 = (bytes: ArrayBuffer) => bytesToBase64(new Uint8Array(bytes));
  const response = credential.response as AuthenticatorAssertionResponse;
  return {
    id: credential.id,
    rawId: base64(credential.rawId),
    response: {
      authenticatorData: base64(response.authenticatorData),
      signature: base64(response.signature),
      clientDataJSON: base64(response.clientDataJSON),
      ...(response.userHandle && { userHandle: base64(response.userHandle) }),
    },
    challenge,
  };
}

/** Lets the user show a passkey and the desktop host check it. Answers what went wrong, or nothing. */
export async function verifyPasskey(): Promise<string | undefined> {
  const { passkeys } = api();
  const { origin } = location;
  const request = await passkeys.generateAuthOptions(origin);
  if (request?.error) return String(request.error);
  if (!request?.options) throw new Error("The host gave no passkey options");

  const publicKey = readOptions(request.options);
  const credential = await navigator.credentials.get({ publicKey });
  if (!credential) return "Cancelled";

  const verdict = await passkeys.verifyAuth(
    describe(credential as PublicKeyCredential, publicKey.challenge),
    origin,
  );
  return verdict?.ok ? undefined : verdict?.error || "Passkey verify failed";
}
