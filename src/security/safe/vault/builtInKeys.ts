import { buildSetting } from "#/lib/env";

const earlier = buildSetting("SAFE_EARLIER_KEYS")
  .split(",")
  .map((key) => key.trim())
  .filter(Boolean);

/** Closes the notes of a Safe without a password. Every copy of the build has it, so it protects from nobody. */
export const defaultSafeKey = buildSetting("SAFE_KEY") || (earlier[0] ?? "");

/** Notes that an earlier build has closed open in this one. */
export const BUILT_IN_KEYS = [...new Set([defaultSafeKey, ...earlier])];
