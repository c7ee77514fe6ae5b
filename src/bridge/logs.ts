// oxlint-disable-next-line no-restricted-imports -- one plain text, no view hangs on it
import { APP_VERSION } from "#/lib/version";
import { UPLOAD_WITHIN_MS } from "#/platform/backend";
import { readAccount } from "./accountStore";
import { askBackend } from "./askBackend";
import type { LogsBridge } from "./contract/services";
import { getOrCreateDeviceHash, mobilePlatformName } from "./deviceHash";
import { capturedLines, clearCapturedLines } from "./logCapture";

export const logs: LogsBridge = {
  submit: async ({ username, userId, errorContext, userMessage } = {}) => {
    const account = readAccount();
    const asked = await askBackend("POST", "/logs/submit", {
      body: {
        device_hash: getOrCreateDeviceHash(),
        username: username ?? account.username,
        user_id: userId ?? account.user_id,
        app_version: APP_VERSION,
        platform: mobilePlatformName(),
        logs: `=== MOBILE WEBVIEW LOGS ===\n${capturedLines().join("\n") || "(no logs captured)"}`,
        system_info: JSON.stringify({
          userAgent: navigator.userAgent,
          language: navigator.language,
          screen: `${window.screen.width}x${window.screen.height}`,
        }),
        error_context: errorContext,
        user_message: userMessage,
      },
      refused: "Failed to submit logs",
      withinMs: UPLOAD_WITHIN_MS,
    });
    return asked.success ? { success: true, reportId: asked.data.report_id as string } : asked;
  },

  getCount: async () => capturedLines().length,

  clear: async () => {
    clearCapturedLines();
    return { success: true };
  },
};
