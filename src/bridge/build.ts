import type { BuildBridge } from "./contract/services";

const NOT_ON_PHONES = new Set(["AUTO_UPDATER", "DIRECT_FILE_ACCESS", "WHATSAPP_IMPORT"]);

export const build: BuildBridge = {
  getBuildInfo: () => ({ target: "default", isStoreBuild: false, platform: "ios" }),
  isFeatureEnabled: (name) => !NOT_ON_PHONES.has(name),
};
