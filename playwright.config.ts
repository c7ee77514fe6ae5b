import { defineConfig } from "playwright/test";

/** Journeys through the built application; `npm test` builds it first. */
export default defineConfig({
  testDir: "tests/journeys",
  outputDir: process.env.QUILLABY_TEST_OUTPUT ?? ".cache/journeys",
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  workers: process.env.CI ? 4 : "50%",
  // A busy machine may be late once; `npm test` names the tests that were.
  retries: 1,
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: "list",
  use: {
    actionTimeout: process.env.CI ? 90_000 : 30_000,
    locale: "en-GB",
    // Nobody waits for a movement to end.
    contextOptions: { reducedMotion: "reduce" },
    launchOptions: {
      ...(process.env.QUILLABY_CHROMIUM ? { executablePath: process.env.QUILLABY_CHROMIUM } : {}),
      // Beeps once a second, and nobody is asked for it.
      args: ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"],
    },
  },
});
