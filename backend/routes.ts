import type { BackendData } from "./data";

export interface RouteRequest {
  /** The values of the path's ":names". */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: Record<string, string | undefined>;
  /** The bearer token, when one was sent. */
  token: string | undefined;
  body: Record<string, unknown>;
  data: BackendData;
}

export interface RouteAnswer {
  status?: number;
  body: Record<string, unknown>;
}

export type Route = (request: RouteRequest) => RouteAnswer | Promise<RouteAnswer>;

/** "METHOD /path/:name" and what answers it. Each feature keeps its routes in a file of its own. */
export const ROUTES: Record<string, Route> = {
  "GET /status": () => ({ body: { success: true } }),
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
