import { createRequiredContext } from "#/lib/createRequiredContext";
import type { SafeSession } from "./safeSession";

/** The session of this Safe window, made once with `createSafeSession`. */
export const [SafeSessionContext, useSafeSession] = createRequiredContext<SafeSession>(
  "useSafeSession must be used inside a Safe window",
);
