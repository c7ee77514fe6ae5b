import { errorName, messageOr } from "#/lib/errorMessage";
import { type BackendRequest, requestBackend } from "#/platform/backend";
import type { SuccessResult } from "./contract/results";

/** Any record that the online service answers: whether it is the expected kind, its reader sees. */
export type Answer = Record<string, unknown>;

export interface Asking extends BackendRequest {
  /** Stands for a refusal that comes without a text of its own. */
  refused?: string;
  /** Begins the line in the log when no answer came; without it there is none. */
  logAs?: string;
}

/** Asks the online service and never throws: its refusals pass through in its own words. */
export async function askBackend(
  method: "GET" | "POST" | "PUT" | "DELETE",
  path: string,
  { refused = "API request failed", logAs, ...request }: Asking = {},
): Promise<SuccessResult<{ data: Answer }>> {
  try {
    const { ok, body } = await requestBackend(method, path, request);
    if (ok && body) return { success: true, data: body };
    return { success: false, error: body ? textOr(body.error, refused) : "Network error" };
  } catch (error) {
    if (logAs) console.error(logAs, errorName(error));
    return { success: false, error: messageOr(error, "Network error") };
  }
}

export const textOr = (value: unknown, fallback: string): string =>
  typeof value === "string" && value !== "" ? value : fallback;
