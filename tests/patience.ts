import { vi } from "vitest";

/** A busy machine takes its time. `expect.poll` and `expect.element` have the same limit, from vite.config.ts. */
const PATIENCE_MS = 15_000;

const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === "number" ? options : { timeout: PATIENCE_MS, ...options });
