/** Brings the profile on this device and the one of the account together. */
export async function syncProfileWithAccount(_reason: { trigger: string }): Promise<void> {}

export async function syncAvatarUnlocksWithAccount(): Promise<void> {}
