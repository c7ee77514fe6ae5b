import type { SuccessResult } from "./results";

export interface AccountUser {
  id: number | string;
  username: string;
  email?: string;
  must_change_password?: boolean;
  [field: string]: unknown;
}

export interface AccountSession {
  token: string;
  expires_at?: string;
}

/** The session that the bridge itself keeps. Some hosts don't know when it ends. */
export interface HeldSession {
  token: string;
  expires_at?: string | undefined;
  user: AccountUser;
}

export type SignInResult = SuccessResult<{ user: AccountUser; session: AccountSession }>;

export interface AvatarUnlock {
  item_type: string;
  item_id: string;
  unlocked_at: string;
}

export interface AchievementsOnAccount {
  achievements: { id: string; unlockedAt: string }[];
  xp: number;
  titles?: unknown[];
}

export interface AccountBridge {
  checkUsername(name: string): Promise<{ available: boolean }>;
  checkEmail(email: string): Promise<{ available: boolean }>;
  register(account: { username: string; email: string; password: string }): Promise<SignInResult>;
  login(account: { username: string; password: string }): Promise<SignInResult>;
  changePassword(change: { currentPassword: string; newPassword: string }): Promise<SuccessResult>;
  verifySession(): Promise<{ valid: boolean; user?: AccountUser }>;
  logout(): Promise<SuccessResult>;
  /** At once on the phone, later from a host: callers await it. */
  getLocalSession(): HeldSession | null | Promise<HeldSession | null>;
  /** Takes over a session that the pages opened or renewed themselves. A desktop host may lack it. */
  keepSession?(session: HeldSession): void | Promise<void>;
  getCurrentDeviceHash(): string;
  syncProfile(profile: Record<string, unknown>): Promise<SuccessResult>;
  getProfile(): Promise<Record<string, unknown> | null>;
  syncAvatarUnlocks(items: AvatarUnlock[]): Promise<SuccessResult<{ items: AvatarUnlock[] }>>;
  getAvatarUnlocks(): Promise<{ success: boolean; error?: string; items: AvatarUnlock[] }>;
  syncAchievements(
    progress: AchievementsOnAccount,
  ): Promise<SuccessResult<{ data: AchievementsOnAccount | null }>>;
  getAchievements(): Promise<{ success: boolean; error?: string; data: AchievementsOnAccount | null }>;
  requestPasswordReset(email: string): Promise<SuccessResult>;
  resetPassword(reset: { email: string; code: string; newPassword: string }): Promise<SuccessResult>;
  linkKestrune(code: string): Promise<SuccessResult<{ kestruneHash: string | null }>>;
  getKestruneLink(): Promise<{ success: boolean; error?: string; kestruneHash: string | null }>;
  unlinkKestrune(): Promise<SuccessResult>;
  getSeasonIdentity(): Promise<{ success: boolean; error?: string; identity: string | null }>;
  adoptSeasonIdentity(identity: string): Promise<SuccessResult<{ identity: string; merged: boolean }>>;
  deleteAccount(confirmation?: unknown): Promise<SuccessResult>;
}

export interface GrantRequest {
  item_type: string;
  item_id: string;
  reason?: string;
  unlocked_at?: string;
}

export interface GrantResult {
  item_type: string;
  item_id: string;
  granted: boolean;
  reason: string;
  skippedReason?: "not_allowed";
}

export interface AvatarBridge {
  redeemCode(code: string, userId?: string): Promise<SuccessResult<{ data: Record<string, unknown> }>>;
  getUnlockedItems(): Promise<SuccessResult<{ items: AvatarUnlock[] }>>;
  grantItems(items: GrantRequest[]): Promise<SuccessResult<{ results: GrantResult[] }>>;
}

export interface LevelData {
  currentLevel: number;
  /** Points gathered inside the current level. */
  currentXP: number;
  totalXP: number;
  totalWordsWritten: number;
  totalEntriesCreated: number;
  lastUpdated: string;
}

export interface AddXPResult {
  leveledUp: boolean;
  oldLevel: number;
  newLevel: number;
  currentXP: number;
  totalXP: number;
}

export interface LevelHistoryEntry {
  id: string;
  level: number;
  reachedAt: string;
  totalXP: number;
}

export interface LevelBridge {
  getUserLevel(): Promise<LevelData>;
  addXP(points: number, words?: number): Promise<AddXPResult>;
  getLevelHistory(): Promise<LevelHistoryEntry[]>;
  reset(): Promise<SuccessResult>;
}

export interface LeaderboardEntry {
  username: string;
  country?: string;
  xp: number;
  achievement_points?: number;
  rank?: number;
  [field: string]: unknown;
}

export interface LeaderboardLocalData {
  userId?: string;
  username?: string;
  country?: string;
  optIn?: boolean;
}

export interface LeaderboardBridge {
  getDeviceHash(): Promise<string>;
  checkRegistration(accountId?: string): Promise<{
    registered: boolean;
    user?: { id: string; username: string; country: string; opt_in: boolean };
    /** Nobody could say. */
    error?: string;
  }>;
  suggestUsername(): Promise<string>;
  /** `suggestion` stands for a name that is taken, `error` says that nobody could tell. */
  checkUsername(name: string): Promise<{ available: boolean; suggestion?: string; error?: string }>;
  register(entry: {
    username: string;
    country: string;
    xp: number;
    achievement_points: number;
    /** Under whom season points were booked before. */
    season_identity?: string;
  }): Promise<SuccessResult<{ id: string; username: string; country: string }>>;
  sync(progress: { xp: number; achievement_points: number; authToken?: string }): Promise<SuccessResult>;
  getGlobal(limit?: number): Promise<{ entries: LeaderboardEntry[] }>;
  getCountry(country: string, limit?: number): Promise<{ entries: LeaderboardEntry[] }>;
  getRanks(): Promise<Record<string, unknown> | null>;
  optOut(): Promise<SuccessResult>;
  optIn(): Promise<SuccessResult>;
  getLocalData(): Promise<LeaderboardLocalData>;
  deleteAccount(): Promise<SuccessResult>;
}
