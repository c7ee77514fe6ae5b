import { createRequiredContext } from "#/lib/createRequiredContext";

export interface SeasonTier {
  tier_number: number;
  xp_required: number;
  reward_type: "xp" | "quillets" | "avatar";
  reward_xp?: number;
  reward_quillets?: number;
  reward_avatar_id?: string;
}

export interface SeasonRecord {
  id: string | number;
  name_de: string;
  name_en: string;
  name_es: string;
  end_date: string;
  tiers: SeasonTier[];
  [field: string]: unknown;
}

export interface SeasonParticipation {
  opted_in?: unknown;
  current_xp: number;
  current_tier?: number;
  earned_title_key?: string;
  [field: string]: unknown;
}

export interface SeasonReward {
  type: "xp" | "avatar" | "quillets";
  xp?: number;
  avatar_id?: string;
  avatar_type?: string;
  quillets?: number;
  credited?: boolean;
}

/** Why a reward isn't paid. */
export interface ClaimRefusal {
  error: string;
  reward_type?: string;
  reward_amount?: number;
}

/** A title of a season that is over, with its names as "title_<key>_<language>". */
export interface EarnedSeasonTitle {
  earned_title_key: string;
  end_date: string;
  [field: string]: unknown;
}

export interface SeasonsState {
  activeSeason: SeasonRecord | null;
  participation: SeasonParticipation | null;
  earnedTitles: EarnedSeasonTitle[];
  isLoading: boolean;
  showOptInModal: boolean;
}

export interface SeasonsValue extends SeasonsState {
  checkForActiveSeason: () => Promise<void>;
  optIn: () => Promise<void>;
  declineOptIn: () => void;
  addSeasonXp: (points: number) => Promise<{ newTier?: number; previousTier?: number }>;
  /** Nothing when no answer came: then the claim goes out again by itself. */
  claimReward: (tier: number) => Promise<SeasonReward | ClaimRefusal | null>;
  refreshParticipation: () => Promise<void>;
  dismissOptInModal: () => void;
  openOptInModal: () => void;
  getSeasonTitle: (lang: string) => string | null;
  getBestSeasonTitle: (lang: string) => string | null;
}

export const [SeasonContext, useSeasons] = createRequiredContext<SeasonsValue>(
  "useSeasons must be used within a SeasonProvider",
);
