import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { errorName } from "#/lib/errorMessage";
import { useWindowEvent } from "#/lib/events";
import { noteText, readStoredJson } from "#/lib/storage";
import { useInterval } from "#/lib/useInterval";
import { APP_VERSION } from "#/lib/version";
import { requestBackend } from "#/platform/backend";
import { useAccountInit } from "../init/context";
import { FeatureFlagsContext, type FeatureFlagsValue } from "./context";

const CACHE_KEY = "quillaby_feature_flags";
/** The start-up batch may bring the flags; after this long they are asked for. */
const OWN_SYNC_AFTER_MS = 1000;
const SYNC_EVERY_MS = 300_000;

type Known = Pick<FeatureFlagsValue, "flags" | "lastSynced">;
type AnsweredFlags = Partial<FeatureFlagsValue["flags"]>;

/** Only a plain "no" switches something off. */
const flagsOf = ({ shopEnabled, questsEnabled }: AnsweredFlags): FeatureFlagsValue["flags"] => ({
  shopEnabled: shopEnabled !== false,
  questsEnabled: questsEnabled !== false,
});

function readCache(): Known {
  const cached = readStoredJson<(AnsweredFlags & { lastSynced?: string }) | null>(CACHE_KEY, null) ?? {};
  const synced = new Date(cached.lastSynced ?? "");
  return { flags: flagsOf(cached), lastSynced: Number.isNaN(synced.getTime()) ? null : synced };
}

/** What the online service switches on and off in this version. Without an answer the last one counts. */
export function FeatureFlagsProvider({ children }: { children: ReactNode }) {
  const { data, isInitialized } = useAccountInit();
  const [known, setKnown] = useState(readCache);
  const [loading, setLoading] = useState(true);
  const isBatchTaken = useRef(false);

  const take = useCallback((answered: AnsweredFlags) => {
    const flags = flagsOf(answered);
    const lastSynced = new Date();
    setKnown({ flags, lastSynced });
    noteText(CACHE_KEY, JSON.stringify({ ...flags, lastSynced: lastSynced.toISOString() }));
  }, []);

  const syncFlags = useCallback(async () => {
    try {
      const { ok, status, body } = await requestBackend<{ featureFlags?: AnsweredFlags | null }>(
        "GET",
        `/version-check/${encodeURIComponent(APP_VERSION)}`,
      );
      if (!ok || !body) throw new Error(`Status ${status}`);
      if (body.featureFlags) take(body.featureFlags);
      else console.warn("[FeatureFlags] No featureFlags in response, using defaults");
    } catch (error) {
      console.warn("[FeatureFlags] Sync failed, using cached values:", errorName(error));
    }
  }, [take]);

  useEffect(() => {
    if (isBatchTaken.current || !isInitialized || !data?.featureFlags) return;
    isBatchTaken.current = true;
    take(data.featureFlags);
    setLoading(false);
  }, [data, isInitialized, take]);

  useEffect(() => {
    const timer = setTimeout(() => {
      if (!isBatchTaken.current) void syncFlags().then(() => setLoading(false));
    }, OWN_SYNC_AFTER_MS);
    const onVisibility = () => {
      if (!document.hidden) void syncFlags();
    };
    document.addEventListener("visibilitychange", onVisibility);
    return () => {
      clearTimeout(timer);
      document.removeEventListener("visibilitychange", onVisibility);
    };
  }, [syncFlags]);
  useInterval(() => void syncFlags(), SYNC_EVERY_MS);
  useWindowEvent("quillaby-user-login", () => void syncFlags());
  useWindowEvent("quillaby-user-logout", () => void syncFlags());

  const value = useMemo(() => ({ ...known, loading, syncFlags }), [known, loading, syncFlags]);
  return <FeatureFlagsContext value={value}>{children}</FeatureFlagsContext>;
}
