import type { PatternPoints } from "#/bridge/contract/lock";

export interface LoginResult {
  ok: boolean;
  /** The password or pattern was right, but a one-time code is missing. */
  needs2FA?: boolean;
  error?: string;
}

export interface LoginCallbacks {
  onLogin: (password: string, code?: string) => Promise<LoginResult>;
  onPatternLogin: (points: PatternPoints, code?: string) => Promise<LoginResult>;
}

/** What a code is asked for on top of; both are handed in again together. */
export type FirstFactor = { password: string } | { points: PatternPoints };

export const logIn = (
  { onLogin, onPatternLogin }: LoginCallbacks,
  factor: FirstFactor,
  ...code: [code?: string]
): Promise<LoginResult> =>
  "points" in factor ? onPatternLogin(factor.points, ...code) : onLogin(factor.password, ...code);
