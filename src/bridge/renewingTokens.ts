import { isSuccess } from "#/platform/http";

export interface Tokens {
  accessToken: string;
  refreshToken?: string;
  /** Milliseconds since 1970. */
  expiresAt: number;
}

export interface TokenAnswer {
  status: number;
  data: unknown;
}

export interface TokenAccount {
  clientId: string;
  read(): Tokens | null;
  keep(tokens: Tokens): void;
  /** Asks the service's token endpoint. */
  ask(form: Record<string, string>): Promise<TokenAnswer>;
  /** The service took the sign-in back. */
  onRefused?(): void;
}

const RENEWED_BEFORE_MS = 60_000;

/** Tokens that renew themselves: shortly before they end, and when a service refuses them early. */
export function createRenewingTokens({ clientId, read, keep, ask, onRefused }: TokenAccount) {
  /** A renewal may leave the refresh token out: the old one goes on then. */
  function take({ status, data }: TokenAnswer, oldRefreshToken?: string): boolean {
    const answer = data as { access_token?: string; refresh_token?: string; expires_in?: number } | undefined;
    if (!isSuccess(status) || !answer?.access_token) return false;
    const refreshToken = answer.refresh_token ?? oldRefreshToken;
    keep({
      accessToken: answer.access_token,
      ...(refreshToken ? { refreshToken } : {}),
      expiresAt: Date.now() + (answer.expires_in ?? 0) * 1000,
    });
    return true;
  }

  async function renew(): Promise<boolean> {
    const refreshToken = read()?.refreshToken;
    if (!refreshToken) return false;
    const answer = await ask({
      grant_type: "refresh_token",
      refresh_token: refreshToken,
      client_id: clientId,
    });
    // Signed out, or signed in anew, while this was on its way.
    if (read()?.refreshToken !== refreshToken) return false;
    if (take(answer, refreshToken)) return true;
    // A service that is down or busy has refused nobody.
    if (answer.status >= 400 && answer.status < 500 && answer.status !== 429) onRefused?.();
    return false;
  }

  let renewing: Promise<boolean> | undefined;
  /** Requests that find the same old token share one renewal: its refresh token may work only once. */
  function refresh(): Promise<boolean> {
    renewing ??= renew().finally(() => {
      renewing = undefined;
    });
    return renewing;
  }

  async function accessToken(): Promise<string | undefined> {
    const tokens = read();
    if (!tokens) return undefined;
    if (Date.now() < tokens.expiresAt - RENEWED_BEFORE_MS) return tokens.accessToken;
    return (await refresh()) ? read()?.accessToken : undefined;
  }

  return {
    /** Trades a sign-in's code for the first tokens. */
    exchange: async (
      code: string,
      verifier: string,
      redirect: string,
    ): Promise<TokenAnswer & { ok: boolean }> => {
      const answer = await ask({
        grant_type: "authorization_code",
        code,
        redirect_uri: redirect,
        client_id: clientId,
        code_verifier: verifier,
      });
      return { ...answer, ok: take(answer) };
    },

    accessToken,

    /** Sends a request with the token, and once more with a new one when it was refused. */
    async send<T extends { status: number }>(
      request: (token: string) => Promise<T>,
      notSignedIn: string,
    ): Promise<T> {
      const token = await accessToken();
      if (!token) throw new Error(notSignedIn);
      const answer = await request(token);
      if (answer.status !== 401 || !(await refresh())) return answer;
      return request(read()?.accessToken ?? token);
    },
  };
}
