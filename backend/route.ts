import type { BackendData } from "./data";

export interface RouteRequest {
  /** The values of the path's ":names". */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: Record<string, string | undefined>;
  /** The bearer token, when one was sent. */
  token: string | undefined;
  body: Record<string, unknown>;
  data: BackendData;
}

export interface RouteAnswer {
  status?: number;
  body: Record<string, unknown>;
}

export type Route = (request: RouteRequest) => RouteAnswer | Promise<RouteAnswer>;

/** Thrown by a route, it becomes the answer: the page shows or recognises its text. */
export class RefusedRequest extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

/** A field that has to be a text; its absence refuses the request. */
export function textField(body: Record<string, unknown>, name: string, form = /./s): string {
  const value = body[name];
  if (typeof value !== "string" || !form.test(value)) throw new RefusedRequest(400, `Invalid ${name}`);
  return value;
}

/** A whole number of points, never below 0; anything else, also more than can be summed up, counts as 0. */
export function pointsField(body: Record<string, unknown>, name: string): number {
  const value = body[name];
  return typeof value === "number" && value < Number.MAX_SAFE_INTEGER ? Math.max(0, Math.floor(value)) : 0;
}

export const SUCCESS: RouteAnswer = { body: { success: true } };
