import { api } from "#/bridge/api";
import type { LeaderboardLocalData } from "#/bridge/contract/account";
import type { OkResult } from "#/bridge/contract/results";
import type { FeedbackEmbed } from "#/bridge/contract/services";
import { answerWithin } from "#/lib/answerWithin";
import { blobToBase64 } from "#/lib/bytes";
import { FEATURES, FEEDBACK } from "#/lib/config";
import { messageOr } from "#/lib/errorMessage";
import { BACKEND_BASE_URL, UPLOAD_WITHIN_MS } from "#/platform/backend";

export type FeedbackType = keyof typeof FEEDBACK.TYPES;

export interface FeedbackReport {
  type: FeedbackType;
  description: string;
  email?: string;
  version: string;
  platform: string;
  screenshot?: File;
  /** The place on the leaderboard. */
  leaderboard?: LeaderboardLocalData;
  deviceHash?: string;
}

const COLORS: Record<FeedbackType, number> = { bug: 0xff4444, feature: 0x44ff44, feedback: 0x4488ff };

/** Feedback needs an address to go to: a build without one offers none. */
export const isFeedbackOn = (): boolean => FEATURES.FEEDBACK_ENABLED && FEEDBACK.DISCORD_WEBHOOK_URL !== "";

/** A path is one of the online service. Shells and hosts post the report themselves and need all of the address. */
const webhookAddress = () => {
  const webhook = FEEDBACK.DISCORD_WEBHOOK_URL;
  return webhook.startsWith("/") ? BACKEND_BASE_URL + webhook : webhook;
};

export function feedbackPlatform(userAgent = navigator.userAgent): string {
  if (userAgent.includes("Win")) return "Windows";
  if (userAgent.includes("Mac")) return "macOS";
  return userAgent.includes("Linux") ? "Linux" : "Unknown";
}

/** The makers read it: its own words are English in every language. */
export function buildFeedbackEmbed(report: FeedbackReport): FeedbackEmbed {
  const { emoji, en } = FEEDBACK.TYPES[report.type];
  const { username = "", country, optIn } = report.leaderboard ?? {};
  const { deviceHash } = report;
  const rows: [name: string, value: string | undefined, inline: boolean][] = [
    ["📱 Platform", report.platform, true],
    ["📦 Version", report.version, true],
    ["📧 Email", report.email, true],
    ["👤 Account", username, true],
    ["🏆 Leaderboard", username && `${username} (${country || "?"})${optIn ? " ✅" : " ❌"}`, true],
    ["🖥️ Hardware-ID", deviceHash && `\`${deviceHash.slice(0, 16)}...\``, false],
  ];
  return {
    title: `${emoji} ${en}`,
    description: report.description,
    color: COLORS[report.type],
    fields: rows.flatMap(([name, value, inline]) => (value ? [{ name, value, inline }] : [])),
    footer: { text: "Quillaby Feedback" },
    timestamp: new Date().toISOString(),
  };
}

/** Hands a report to the bridge, which posts it. Never throws. */
export async function sendFeedbackReport(report: FeedbackReport): Promise<OkResult> {
  if (!isFeedbackOn()) return { ok: false, error: "Feedback system disabled" };
  const embed = buildFeedbackEmbed(report);
  const { feedback } = api();
  if (!feedback?.send) return { ok: false, error: "Feedback API not available" };
  try {
    const { screenshot } = report;
    const picture = screenshot ? ([await blobToBase64(screenshot), screenshot.name] as const) : [];
    return await answerWithin(UPLOAD_WITHIN_MS, feedback.send(webhookAddress(), embed, ...picture));
  } catch (error) {
    return { ok: false, error: messageOr(error, "") };
  }
}
