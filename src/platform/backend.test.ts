import { createServer, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test, vi } from "vitest";

test.each([
  ["no answer", () => undefined],
  ["half an answer", (response: ServerResponse) => response.write('{"success":')],
])("%s ends by itself, also for those who set no limit", { timeout: 10_000 }, async (_, answer) => {
  const server = createServer((_request, response) => void answer(response));
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  vi.stubGlobal("location", { origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}` });
  const { requestBackend } = await import("./backend");
  // A second passes in a millisecond.
  const limit = AbortSignal.timeout.bind(AbortSignal);
  vi.spyOn(AbortSignal, "timeout").mockImplementation((ms) => limit(ms / 1000));
  await expect(requestBackend("GET", "/status")).rejects.toThrow();
  server.closeAllConnections();
  server.close();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  vi.resetModules();
});
