import { useMemo } from "react";
import { api } from "#/bridge/api";
import type { BuildInfo } from "#/bridge/contract/services";

export interface BuildFeatures {
  buildInfo: BuildInfo & { isMacAppStore: boolean; isWindowsStore: boolean };
  isFeatureEnabled: (name: string) => boolean;
  showAutoUpdater: boolean;
  isSandboxed: boolean;
  isStoreBuild: boolean;
  isMacAppStore: boolean;
}

// A namespace that a device lacks answers promises, and a promise would count as "yes": both calls take
// only an answer of the right kind.

function readBuildInfo(): BuildInfo {
  try {
    const info = api().build.getBuildInfo();
    if (typeof info.target === "string") return info;
  } catch (error) {
    console.warn("[useBuildFeatures] Failed to get build info:", error);
  }
  return { target: "default", isStoreBuild: false, platform: navigator.platform || "unknown" };
}

function isFeatureEnabled(name: string): boolean {
  try {
    const enabled: unknown = api().build.isFeatureEnabled(name);
    return typeof enabled === "boolean" ? enabled : true;
  } catch (error) {
    console.warn(`[useBuildFeatures] Failed to check feature ${name}:`, error);
    return true;
  }
}

export function readBuildFeatures(): BuildFeatures {
  const info = readBuildInfo();
  const isMacAppStore = info.target === "mac-appstore";
  const isWindowsStore = info.target === "windows-store";
  return {
    buildInfo: {
      target: info.target,
      isStoreBuild: info.isStoreBuild,
      isMacAppStore,
      isWindowsStore,
      platform: info.platform,
    },
    isFeatureEnabled,
    showAutoUpdater: isFeatureEnabled("AUTO_UPDATER"),
    isSandboxed: isFeatureEnabled("SANDBOX_MODE"),
    isStoreBuild: info.isStoreBuild,
    isMacAppStore,
  };
}

/** What the build that runs here may do; worked out once per mounted view. */
export const useBuildFeatures = (): BuildFeatures => useMemo(() => readBuildFeatures(), []);
