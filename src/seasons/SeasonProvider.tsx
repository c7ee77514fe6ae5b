import type { ReactNode } from "react";
import { SeasonContext, type SeasonsValue } from "./context";

const QUIET: SeasonsValue = {
  activeSeason: null,
  participation: null,
  earnedTitles: [],
  isLoading: false,
  showOptInModal: false,
  checkForActiveSeason: async () => undefined,
  optIn: async () => undefined,
  declineOptIn: () => undefined,
  addSeasonXp: async () => ({}),
  claimReward: async () => null,
  refreshParticipation: async () => undefined,
  dismissOptInModal: () => undefined,
  openOptInModal: () => undefined,
  getSeasonTitle: () => null,
  getBestSeasonTitle: () => null,
};

export function SeasonProvider({ children }: { children: ReactNode }) {
  return <SeasonContext value={QUIET}>{children}</SeasonContext>;
}
