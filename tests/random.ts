import fc from "fast-check";
import { inject } from "vitest";

declare module "vitest" {
  interface ProvidedContext {
    seed: number | undefined;
  }
}

/** A busy machine tries fewer random cases, instead of running out of time in the middle of one. */
fc.configureGlobal({ interruptAfterTimeLimit: 60_000, seed: inject("seed") });

export default fc;
