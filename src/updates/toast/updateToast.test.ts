import { beforeEach, expect, test, vi } from "vitest";
import { onWindowEvent } from "#/lib/events";
import { createDesktopHost, type DesktopHost } from "../../../tests/desktop-host/host";
import { createUpdateToast } from "./updateToast";

let host: DesktopHost;
let announced: boolean[];
onWindowEvent("updateDownload:stateChange", ({ isDownloading }) => announced.push(isDownloading));

beforeEach(() => {
  host = createDesktopHost();
  Object.assign(globalThis, { api: host.api });
  announced = [];
});

test("follows the host to the finished download; only a new offer brings a dismissed card back", () => {
  const toast = createUpdateToast();
  const stop = toast.followHost();
  const update = () => toast.store.get().update;
  host.send("onUpdateAvailable", { version: "0.5.0" });
  expect(update()).toEqual({ status: "available", version: "0.5.0" });
  toast.dismiss();
  host.send("onUpdateDownloadProgress", { percent: 42.5 });
  host.send("onUpdateStatus", { phase: "connecting" });
  expect(update()).toEqual({
    status: "downloading",
    version: "0.5.0",
    progress: 43,
    phase: "connecting",
  });
  host.send("onUpdateDownloaded", { version: "0.5.0" });
  expect(update()).toEqual({ status: "ready", version: "0.5.0" });
  expect(toast.store.get().isDismissed).toBe(true);
  host.send("onUpdateAvailable", { version: "0.5.1" });
  expect(toast.store.get().isDismissed).toBe(false);
  expect(announced).toEqual([true, false]);

  // The journal locks during a download: its countdown must not wait for an end that nobody hears.
  host.send("onUpdateDownloadProgress", { percent: 1 });
  stop();
  expect(announced.slice(2)).toEqual([true, false]);
  host.send("onUpdateDownloadProgress", { percent: 2 });
  expect(announced).toHaveLength(4);
});

test("a download that can't begin says so", async () => {
  vi.spyOn(console, "error").mockImplementation(() => undefined);
  host.api.updater.download = () => Promise.reject(new Error("no room"));
  const toast = createUpdateToast({ status: "available", version: "0.5.0" });
  await toast.handleDownloadUpdate();
  expect(toast.store.get().update).toMatchObject({ status: "error", error: "Download failed" });
  expect(announced).toEqual([true, false]);
});
