import { base32Decode } from "./base32";

const STEP_SECONDS = 30;

async function codesOf(secret: string, counters: number[]): Promise<string[]> {
  const key = await crypto.subtle.importKey(
    "raw",
    base32Decode(secret),
    { name: "HMAC", hash: "SHA-1" },
    false,
    ["sign"],
  );
  return Promise.all(
    counters.map(async (counter) => {
      const message = new DataView(new ArrayBuffer(8));
      message.setUint32(4, counter);
      const mac = new DataView(await crypto.subtle.sign("HMAC", key, message));
      const offset = mac.getUint8(19) & 15;
      const number = (mac.getUint32(offset) & 0x7fff_ffff) % 1_000_000;
      return String(number).padStart(6, "0");
    }),
  );
}

/** The six-digit code of RFC 6238 (HMAC-SHA1) for one step of 30 seconds. */
export async function totpCode(secret: string, counter: number): Promise<string> {
  const [code = ""] = await codesOf(secret, [counter]);
  return code;
}

/** Whether the token is the code of now, or of up to `window` steps before or after. */
export async function verifyTotpWindow(secret: string, token: string, window = 2): Promise<boolean> {
  const now = Math.floor(Date.now() / 1000 / STEP_SECONDS);
  const counters = Array.from({ length: 2 * window + 1 }, (_, i) => now - window + i);
  return (await codesOf(secret, counters)).includes(token);
}
