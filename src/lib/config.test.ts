import { expect, test, vi } from "vitest";

test("levels and ranks at their borders", async () => {
  const { BOREDOM_MODAL, calculateXPForLevel, getRankForLevel } = await import("./config");
  expect([0, 1, 2, 3].map(calculateXPForLevel)).toEqual([0, 0, 382, 669]);
  expect([-1, 0, 10, 10.5, 11, 50, 51, 1000].map((level) => getRankForLevel(level).id)).toEqual([
    "newbie",
    "newbie",
    "newbie",
    "newbie",
    "advanced",
    "platinum",
    "legend",
    "legend",
  ]);
  BOREDOM_MODAL.INACTIVITY_TIMEOUT_MINUTES = 2;
  expect(BOREDOM_MODAL.INACTIVITY_TIMEOUT_MS).toBe(120_000);
});

test("no secret is shown with the configuration", async () => {
  vi.stubEnv("QUILLABY_FEEDBACK_WEBHOOK", "https://chat.example/api/webhooks/secret-webhook");
  vi.stubEnv("QUILLABY_MAPBOX_TOKEN", "secret-token");
  vi.resetModules();
  const config = await import("./config");
  expect(config.FEEDBACK.DISCORD_WEBHOOK_URL).toContain("secret-webhook");
  expect(config.exportConfig()).not.toContain("secret-");
});
