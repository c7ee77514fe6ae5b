import { expect, test } from "vitest";
import { SUPPORTED_LANGUAGES } from "#/lib/text";
import { errorText } from "./panelTexts";

test.each([
  "access_denied",
  "server_error",
  "Authentication cancelled",
  "Authentication failed",
  "Failed to open browser",
  "Failed to complete authentication",
  "No authorization code received",
  "Not connected",
  "Not connected to Google Drive",
])("Google Drive's refusal %s is told in each language", (refusal) => {
  const told = SUPPORTED_LANGUAGES.map((lang) => errorText(lang, refusal));
  expect(new Set(told).size).toBe(SUPPORTED_LANGUAGES.length);
  expect(told.join()).not.toMatch(/_/);
});
