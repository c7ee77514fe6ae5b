import { ACCOUNT_BOARD_ROUTES } from "./accountBoard";
import { ACCOUNT_INIT_ROUTES } from "./accountInit";
import { ACCOUNT_ROUTES } from "./accountRoutes";
import { APPLE_ROUTES } from "./appleSignIn";
import { AVATAR_CODE_ROUTES } from "./avatarCodes";
import { BUNDLE_ROUTES } from "./bundleVersion";
import { KNOWN_ISSUE_ROUTES } from "./knownIssues";
import { LEADERBOARD_ROUTES } from "./leaderboard";
import { LOG_ROUTES } from "./logReports";
import { PROGRESS_ROUTES } from "./accountProgress";
import { REWARD_ROUTES } from "./rewards";
import { NOTICE_ROUTES } from "./notices";
import { QUEST_ROUTES } from "./quests";
import type { Route } from "./route";
import { SEASON_BOARD_ROUTES } from "./seasonBoard";
import { SEASON_ROUTES } from "./seasons";
import { SHOP_ROUTES } from "./shop";
import { WISH_ROUTES } from "./wishes";

/** "METHOD /path/:name" and what answers it. Each feature keeps its routes in a file of its own. */
export const ROUTES: Record<string, Route> = {
  "GET /status": () => ({ body: { success: true } }),
  ...ACCOUNT_ROUTES,
  ...APPLE_ROUTES,
  ...ACCOUNT_INIT_ROUTES,
  ...ACCOUNT_BOARD_ROUTES,
  ...PROGRESS_ROUTES,
  ...LEADERBOARD_ROUTES,
  ...REWARD_ROUTES,
  ...QUEST_ROUTES,
  ...SEASON_ROUTES,
  ...SEASON_BOARD_ROUTES,
  ...SHOP_ROUTES,
  ...AVATAR_CODE_ROUTES,
  ...LOG_ROUTES,
  ...BUNDLE_ROUTES,
  ...NOTICE_ROUTES,
  ...KNOWN_ISSUE_ROUTES,
  ...WISH_ROUTES,
};

export interface FoundRoute {
  route: Route;
  params: Record<string, string>;
}

export function decodePath(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

export function findRoute(
  routes: Record<string, Route>,
  method: string,
  path: string,
): FoundRoute | undefined {
  const segments = path.split("/").map(decodePath);
  for (const [pattern, route] of Object.entries(routes)) {
    const [itsMethod, itsPath = ""] = pattern.split(" ");
    const names = itsPath.split("/");
    if (itsMethod !== method || names.length !== segments.length) continue;
    const params: Record<string, string> = {};
    const fits = names.every((name, i) => {
      const segment = segments[i] ?? "";
      if (!name.startsWith(":")) return name === segment;
      params[name.slice(1)] = segment;
      return segment !== "";
    });
    if (fits) return { route, params };
  }
  return undefined;
}
