import { buildSetting } from "#/lib/env";

/** Where the online service answers: a setting of the build, else the address that served these pages. */
export const BACKEND_BASE_URL = buildSetting("BACKEND_URL") || globalThis.location?.origin || "";

/** After this time there is no answer. What was asked for may be done all the same, or still be. */
export const ANSWER_WITHIN_MS = 30_000;
/** For those that send pictures or whole logs. */
export const UPLOAD_WITHIN_MS = 60_000;

export interface BackendRequest {
  body?: unknown;
  /** Session token of the signed-in account. */
  token?: string;
  headers?: Record<string, string>;
  /** For what takes longer than others, or may not. */
  withinMs?: number;
}

export interface BackendAnswer<T> {
  status: number;
  /** The status is a success; the body may still say otherwise. */
  ok: boolean;
  /** Nothing when the answer was no JSON. */
  body: T | undefined;
}

/** Asks the online service. Throws only when no answer came. */
export async function requestBackend<T = Record<string, unknown>>(
  method: "GET" | "POST" | "PUT" | "DELETE",
  path: string,
  { body, token, headers, withinMs = ANSWER_WITHIN_MS }: BackendRequest = {},
): Promise<BackendAnswer<T>> {
  const response = await fetch(BACKEND_BASE_URL + path, {
    method,
    credentials: "omit",
    headers: {
      "Content-Type": "application/json",
      ...(token === undefined ? {} : { Authorization: `Bearer ${token}` }),
      ...headers,
    },
    ...(body === undefined ? {} : { body: JSON.stringify(body) }),
    signal: AbortSignal.timeout(withinMs),
  });
  const text = await response.text();
  let parsed: T | undefined;
  try {
    parsed = JSON.parse(text) as T;
  } catch {
    parsed = undefined;
  }
  return { status: response.status, ok: response.ok, body: parsed };
}
