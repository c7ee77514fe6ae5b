import { inject, vi } from "vitest";

declare module "vitest" {
  interface ProvidedContext {
    patienceMs: number;
  }
}

/** As long as `expect.poll` and `expect.element` wait. */
const timeout = inject("patienceMs");

const { waitFor } = vi;
vi.waitFor = (callback, options) =>
  waitFor(callback, typeof options === "number" ? options : { timeout, ...options });
