import { Capacitor } from "@capacitor/core";
import { isPhone } from "#/lib/isPhone";

/** Whose fingerprint or face reader it is. */
export function getPlatformLabel(): string {
  if (!isPhone()) return "macOS";
  return Capacitor.getPlatform() === "android" ? "Android" : "iOS";
}
