import { letWritingPageSave } from "#/frame/letPageSave";
import { saysNoAnswer } from "#/lib/errorMessage";
import type { Message } from "./dialogState";

/** Refusals of the service that have a text of their own in each language. */
const KNOWN: Record<string, Message> = {
  "Invalid username or password": (texts) => texts.wrongLogin,
  "Network error": (texts) => texts.errors.networkError,
  "Server error": (texts) => texts.errors.networkError,
  "Not logged in": (texts) => texts.errors.loginAgain,
  "Session expired": (texts) => texts.errors.loginAgain,
  "This account is already linked": (texts) => texts.linkConflict,
};

/** Says a refusal in the reader's language where it is known, else in the service's own words. */
export function refusalText(error: string | undefined, fallback: Message): Message {
  if (!error) return fallback;
  if (saysNoAnswer(error)) return (texts) => texts.offline;
  return Object.hasOwn(KNOWN, error) ? KNOWN[error]! : () => error;
}

/** Says what was thrown: no network, no room on the device, or something else on the way. */
export function thrownText(error: unknown): Message {
  if (error instanceof DOMException && error.name === "QuotaExceededError")
    return (texts) => texts.storageFull;
  return saysNoAnswer(error instanceof Error ? error.message : String(error))
    ? (texts) => texts.offline
    : (texts) => texts.errors.networkError;
}

/** A device or an account that the service won't have: says why, or nothing. */
export function turnedAwayText(error: unknown): Message | undefined {
  if (typeof error !== "string") return undefined;
  if (error.includes("DEVICE_BANNED")) return (texts) => texts.errors.deviceBanned;
  if (error.includes("ACCOUNT_SUSPENDED") || error.includes("suspended"))
    return (texts) => texts.errors.accountSuspended;
  return undefined;
}

/** Nothing that is being written is lost by it. */
export async function beginAnew(): Promise<void> {
  await letWritingPageSave();
  location.reload();
}

export const beginAnewSoon = (): void => void setTimeout(() => void beginAnew(), 2000);
