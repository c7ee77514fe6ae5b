import { Capacitor, registerPlugin } from "@capacitor/core";

interface AppleSignInPlugin {
  /** Only the shell for Apple's phones has it: everywhere else it fails. */
  authorize(): Promise<{ identityToken?: string; email?: string }>;
}

const appleSignIn = registerPlugin<AppleSignInPlugin>("AppleSignIn");

export function isIosPlatform(): boolean {
  try {
    return Capacitor.getPlatform() === "ios";
  } catch {
    return false;
  }
}

export type AppleAuthorization =
  | { ok: true; token: string; email?: string }
  | { ok: false; error: "canceled" | "apple_failed" };

/** Asks Apple who somebody is. */
export async function requestAppleAuthorization(): Promise<AppleAuthorization> {
  try {
    const { identityToken: token, email } = await appleSignIn.authorize();
    if (!token) return { ok: false, error: "apple_failed" };
    return { ok: true, token, ...(email ? { email } : {}) };
  } catch (error) {
    const text = (error as Error | undefined)?.message || String(error);
    return { ok: false, error: /cancel/i.test(text) ? "canceled" : "apple_failed" };
  }
}
