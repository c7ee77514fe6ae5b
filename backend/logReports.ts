import { randomUUID } from "node:crypto";
import type { Route } from "./route";

declare module "./data" {
  interface BackendTables {
    /** Problem reports, the newest last. */
    logReports?: Record<string, unknown>[];
  }
}

const KEPT_REPORTS = 20;

export const LOG_ROUTES: Record<string, Route> = {
  "POST /logs/submit": async ({ body, data }) => {
    const report_id = randomUUID().slice(0, 8).toUpperCase();
    const report = { report_id, receivedAt: new Date().toISOString(), ...body };
    data.tables.logReports = [...(data.tables.logReports ?? []), report].slice(-KEPT_REPORTS);
    await data.save();
    return { status: 201, body: { success: true, report_id } };
  },
};
