import type { Bridge } from "./contract";

/** The bridge. Read at each call: it isn't there yet while modules load. */
export const api = (): Bridge => window.api;
