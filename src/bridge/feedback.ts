import { messageOr } from "#/lib/errorMessage";
import { isSuccess, requestOutside } from "#/platform/http";
import type { FeedbackBridge, FeedbackEmbed } from "./contract/services";

const withoutScreenshot = (embed: FeedbackEmbed): FeedbackEmbed => ({
  ...embed,
  footer: { text: `${embed.footer?.text || "Quillaby Feedback"} • Screenshot am Handy nicht angehängt` },
});

export const feedback: FeedbackBridge = {
  send: async (webhook, embed, screenshotBase64) => {
    if (!webhook) return { ok: false, error: "Feedback system disabled" };
    try {
      const { status } = await requestOutside(webhook, {
        method: "POST",
        headers: { "Content-Type": "application/json" },
        data: JSON.stringify({ embeds: [screenshotBase64 ? withoutScreenshot(embed) : embed] }),
      });
      return isSuccess(status) ? { ok: true } : { ok: false, error: `Discord error: ${status}` };
    } catch (error) {
      return { ok: false, error: messageOr(error, "Network error") };
    }
  },
};
