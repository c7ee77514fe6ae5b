import { isPhone } from "#/lib/isPhone";

export type DesktopPlatform = "win" | "mac" | "other";

/** Whose tray or menu bar the desktop host can use. */
export function desktopPlatform({ platform, userAgent } = navigator): DesktopPlatform {
  if (isPhone()) return "other";
  const [system, agent] = [platform.toLowerCase(), userAgent.toLowerCase()];
  if (system.includes("win") || agent.includes("windows")) return "win";
  return system.includes("mac") || agent.includes("mac") ? "mac" : "other";
}
