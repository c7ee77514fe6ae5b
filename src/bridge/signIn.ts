import { bytesToBase64 } from "#/lib/bytes";
import { randomBytes } from "#/lib/crypto/random";
import { messageOr } from "#/lib/errorMessage";
import { openSignInWindow, type SignInWindow } from "#/platform/signInWindow";

/** Signing in to outside accounts (OAuth 2.0 with PKCE): the service's own page asks for the password. */

const REDIRECT_MAY_FOLLOW_MS = 1_000;
const GIVEN_UP_AFTER_MS = 5 * 60_000;

const base64Url = (bytes: Uint8Array) =>
  bytesToBase64(bytes).replaceAll("+", "-").replaceAll("/", "_").replaceAll("=", "");

/** A secret of this sign-in, and what the service may see of it beforehand. */
export async function createPkcePair(): Promise<{ verifier: string; challenge: string }> {
  const verifier = base64Url(randomBytes(32));
  const digest = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(verifier));
  return { verifier, challenge: base64Url(new Uint8Array(digest)) };
}

export interface SignIn {
  address: string;
  /** The answer's address begins with this. */
  redirect: string;
  /** Trades the code for tokens; false when the service refuses it. */
  exchange: (code: string) => Promise<boolean>;
  texts: { noCode: string; refused: string };
}

/** Answers what went wrong, or nothing when the user is signed in. */
export function signInByBrowser({ address, redirect, exchange, texts }: SignIn): Promise<string | undefined> {
  return new Promise((resolve) => {
    let opened: SignInWindow | undefined;
    let isAnswered = false;
    let isOver = false;

    const finish = (error?: string) => {
      isOver = true;
      clearTimeout(givingUp);
      closeWindow();
      resolve(error);
    };
    const closeWindow = () => {
      opened?.close().catch(() => undefined);
      opened = undefined;
    };
    // Once the answer is there, only the exchange decides.
    const abandon = () => {
      if (!isAnswered && !isOver) finish("Authentication cancelled");
    };
    const givingUp = setTimeout(abandon, GIVEN_UP_AFTER_MS);

    const onAddress = (returned: string) => {
      if (isAnswered || isOver || !returned.startsWith(redirect)) return;
      isAnswered = true;
      closeWindow();
      const answer = new URL(returned).searchParams;
      const refusal = answer.get("error");
      const code = answer.get("code");
      if (refusal) finish(refusal);
      else if (!code) finish(texts.noCode);
      else {
        exchange(code).then(
          (isDone) => finish(isDone ? undefined : texts.refused),
          () => finish(texts.refused),
        );
      }
    };

    openSignInWindow(address, {
      onAddress,
      onClosed: () => setTimeout(abandon, REDIRECT_MAY_FOLLOW_MS),
    }).then(
      (window) => {
        opened = window;
        if (isAnswered || isOver) closeWindow();
      },
      (error: unknown) => finish(messageOr(error, "Failed to open browser")),
    );
  });
}
