import { buildSetting } from "#/lib/env";

/** Where the online service answers: a setting of the build, else the address that served these pages. */
export const BACKEND_BASE_URL = buildSetting("BACKEND_URL") || globalThis.location?.origin || "";

/** How long an answer may take, for those that pass it: photos and log reports take longer. */
export const ANSWER_WITHIN_MS = 20_000;

export interface BackendRequest {
  body?: unknown;
  /** Session token of the signed-in account. */
  token?: string;
  headers?: Record<string, string>;
  signal?: AbortSignal;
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
  { body, token, headers, signal }: BackendRequest = {},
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
    ...(signal ? { signal } : {}),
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
