import type { BackendData } from "./data";
import type { Route } from "./route";

/** A word to everybody, shown under the bell. */
interface Notice {
  id: string | number;
  title: string;
  message: string;
  /** ISO time. */
  created_at: string;
  /** "info", "update", "warning", "announcement" … */
  icon_type?: string;
  action_route?: string;
  action_event?: string;
  /** The versions it is meant for; without any, all. */
  versions?: string[];
}

interface FeatureFlags {
  shopEnabled?: boolean;
  questsEnabled?: boolean;
}

declare module "./data" {
  // All of it is entered by hand.
  interface BackendTables {
    notices?: Notice[];
    /** By version; "*" holds for those that aren't named. */
    featureFlags?: Record<string, FeatureFlags>;
    maintenanceMode?: boolean;
  }
}

export const noticesFor = ({ tables }: BackendData, version: string): Notice[] =>
  (tables.notices ?? []).filter(({ versions }) => !versions || versions.includes(version));

export function flagsFor({ tables }: BackendData, version: string): Required<FeatureFlags> {
  const flags = tables.featureFlags ?? {};
  const own = Object.hasOwn(flags, version) ? flags[version] : undefined;
  return { shopEnabled: true, questsEnabled: true, ...flags["*"], ...own };
}

export const NOTICE_ROUTES: Record<string, Route> = {
  "GET /notifications": ({ data, query }) => ({
    body: { success: true, notifications: noticesFor(data, query.get("version") ?? "") },
  }),
  "GET /version-check/:version": ({ data, params: { version = "" } }) => ({
    body: { success: true, featureFlags: flagsFor(data, version) },
  }),
  "GET /maintenance-status": ({ data }) => ({
    body: { success: true, maintenanceMode: data.tables.maintenanceMode === true },
  }),
};
