import { createContext, useContext } from "react";

export interface FeatureFlagsValue {
  /** On unless the server says exactly false. */
  flags: { shopEnabled: boolean; questsEnabled: boolean };
  loading: boolean;
  lastSynced: Date | null;
  syncFlags: () => Promise<void>;
}

export const FeatureFlagsContext = createContext<FeatureFlagsValue>({
  flags: { shopEnabled: true, questsEnabled: true },
  loading: true,
  lastSynced: null,
  syncFlags: async () => undefined,
});

export const useFeatureFlags = (): FeatureFlagsValue => useContext(FeatureFlagsContext);
