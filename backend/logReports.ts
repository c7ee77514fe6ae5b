import { randomUUID } from "node:crypto";
import { RefusedRequest, type Route, SUCCESS } from "./route";

declare module "./data" {
  interface BackendTables {
    /** Problem reports, the newest last. */
    logReports?: Record<string, unknown>[];
    /** What people wrote to us, the newest last. */
    feedback?: Record<string, unknown>[];
  }
}

const KEPT_REPORTS = 20;
const AGAIN_WITHIN_MS = 3_600_000;

/** Each try stamps its message anew. */
const messageIn = (embeds: unknown) =>
  JSON.stringify(embeds, (name, value: unknown) => (name === "timestamp" ? undefined : value));

export const LOG_ROUTES: Record<string, Route> = {
  "POST /logs/submit": async ({ body, data }) => {
    const report_id = randomUUID().slice(0, 8).toUpperCase();
    const report = { report_id, receivedAt: new Date().toISOString(), ...body };
    data.tables.logReports = [...(data.tables.logReports ?? []), report].slice(-KEPT_REPORTS);
    await data.save();
    return { status: 201, body: { success: true, report_id } };
  },

  // Stands in for the chat in which feedback arrives: it takes the same messages.
  "POST /feedback-reports": async ({ body, data }) => {
    if (!Array.isArray(body.embeds)) throw new RefusedRequest(400, "Invalid embeds");
    const { feedback = [] } = data.tables;
    // Whoever got no answer sends it again.
    const isKnown = feedback.some(
      ({ receivedAt, embeds }) =>
        Date.now() - Date.parse(receivedAt as string) < AGAIN_WITHIN_MS &&
        messageIn(embeds) === messageIn(body.embeds),
    );
    const report = { receivedAt: new Date().toISOString(), embeds: body.embeds as unknown[] };
    if (!isKnown) data.tables.feedback = [...feedback, report].slice(-KEPT_REPORTS);
    await data.save();
    return SUCCESS;
  },
};
