import { afterEach, expect, test, vi } from "vitest";
import type { BackendData } from "./data";
import { LOG_ROUTES } from "./logReports";

afterEach(() => vi.useRealTimers());

test("a message that is sent again for want of an answer arrives once; the same words another day are news", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const data: BackendData = { tables: {}, save: async () => undefined };
  const send = (description: string) =>
    LOG_ROUTES["POST /feedback-reports"]!({
      params: {},
      query: new URLSearchParams(),
      headers: {},
      token: undefined,
      body: { embeds: [{ description, timestamp: new Date().toISOString() }] },
      data,
    });
  await send("It happened again");
  vi.setSystemTime(Date.now() + 60_000);
  await send("It happened again");
  await send("The moon is missing");
  expect(data.tables.feedback).toHaveLength(2);
  vi.setSystemTime(Date.now() + 86_400_000);
  await send("It happened again");
  expect(data.tables.feedback).toHaveLength(3);
});
