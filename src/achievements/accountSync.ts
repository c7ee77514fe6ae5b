/** Brings the achievements on this device and those of the account together. */
export async function AchievementAccountSync(): Promise<void> {}
