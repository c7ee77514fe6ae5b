import { beforeEach, expect, test, vi } from "vitest";
import { createDesktopHost, type DesktopHost } from "../../tests/desktop-host/host";
import { createUpdateFlow } from "./updateFlow";
import { createUpdateState } from "./updateState";
import { APP_VERSION } from "#/lib/version";

let host: DesktopHost;
const opened = vi.fn();

beforeEach(() => {
  host = createDesktopHost();
  opened.mockReset();
  vi.stubEnv("QUILLABY_RELEASES_PAGE", "https://quillaby.example/releases");
  Object.assign(globalThis, { api: host.api, open: opened });
});

function expired() {
  const updates = createUpdateState();
  const flow = createUpdateFlow(updates);
  flow.hearHost();
  host.send("onExpired", { currentVersion: "0.4.2", latestVersion: "0.5.0" });
  return { updates, flow, gate: updates.get().versionExpiry };
}

test("an accepted download is carried on by the host's events", async () => {
  host.api.updater.check = async () => ({ ok: true });
  const { updates, flow } = expired();
  await flow.startRegistryUpdate();
  expect(updates.get()).toMatchObject({
    versionExpiry: undefined,
    updateDownload: { currentVersion: APP_VERSION, newVersion: "0.5.0", progress: 0, isComplete: false },
  });
  const sizes = { transferred: 30, total: 70, bytesPerSecond: 10 };
  host.send("onUpdateDownloadProgress", { percent: 42.9, ...sizes });
  expect(updates.get().updateDownload).toMatchObject({ progress: 42, bytesDownloaded: 30, totalBytes: 70 });
  host.send("onUpdateStatus", { phase: "connecting" });
  expect(updates.get().updateDownload).toMatchObject({ progress: 0, newVersion: "0.5.0" });
  host.send("onUpdateDownloaded", { version: "0.5.0" });
  expect(updates.get().updateDownload).toMatchObject({ progress: 100, isComplete: true });
});

test.each([
  ["nothing is found", { check: async () => ({ ok: true, noUpdate: true }) }, 0],
  ["the download is refused", { download: async () => ({ ok: false, error: "offline" }) }, 0],
  ["the host fails", { download: () => Promise.reject(new Error("no updater")) }, 0],
  ["the version isn't signed", { download: async () => ({ ok: false, error: "Not signed" }) }, 1],
])("when %s the gate stands again", async (_, answers, pagesOpened) => {
  Object.assign(host.api.updater, { check: async () => ({ ok: true }) }, answers);
  const { updates, flow, gate } = expired();
  await flow.startRegistryUpdate();
  expect(updates.get()).toEqual({ versionExpiry: gate, updateDownload: undefined });
  expect(opened).toHaveBeenCalledTimes(pagesOpened);
});

test("a connection lost on the way brings the gate back, a refused signature says so first", async () => {
  host.api.updater.check = async () => ({ ok: true });
  const { updates, flow, gate } = expired();
  await flow.startRegistryUpdate();
  host.send("onUpdateError", { message: "net::ERR_CONNECTION_RESET" });
  expect(updates.get()).toEqual({ versionExpiry: gate, updateDownload: undefined });

  await flow.startRegistryUpdate();
  host.send("onUpdateError", { message: "Could not get code signature for running application" });
  expect(updates.get().updateDownload).toMatchObject({ isComplete: true, signatureError: true, progress: 0 });
  flow.fetchByHand();
  expect(updates.get()).toEqual({ versionExpiry: gate, updateDownload: undefined });
  expect(opened).toHaveBeenCalledOnce();
});

test("a version that ends for good while its update runs can't be put off afterwards", async () => {
  const { updates, flow } = expired();
  host.send("onExpiring", { currentVersion: "0.4.2", remainingLogins: 2 });
  host.api.updater.check = async () => {
    host.send("onExpired", { currentVersion: "0.4.2" });
    return { ok: false };
  };
  await flow.startRegistryUpdate();
  expect(updates.get().versionExpiry?.remainingLogins).toBe(0);
});
