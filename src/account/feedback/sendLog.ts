import { api } from "#/bridge/api";
import type { SuccessResult } from "#/bridge/contract/results";
import { answerWithin } from "#/lib/answerWithin";
import { errorName, messageOr } from "#/lib/errorMessage";
import { UPLOAD_WITHIN_MS } from "#/platform/backend";

/** Sends the captured log to the makers and answers the id it got. Never throws. */
export async function sendLog(about: {
  userMessage: string;
  errorContext?: string;
}): Promise<SuccessResult<{ reportId: string }>> {
  try {
    const { logs } = api();
    if (!logs?.submit) return { success: false, error: "Logs API not available" };
    const answer = await answerWithin(UPLOAD_WITHIN_MS, logs.submit(about));
    if (answer?.success && answer.reportId) return answer;
    return {
      success: false,
      error: (answer?.success ? undefined : answer?.error) || "Failed to submit logs",
    };
  } catch (error) {
    console.error("Failed to send log:", errorName(error));
    return { success: false, error: messageOr(error, "Unknown error") };
  }
}
