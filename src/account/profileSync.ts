/** Brings the profile on this device and the one of the account together. */
export async function syncProfileWithAccount(_reason: { trigger: string }): Promise<void> {}

/** Gives a new account the profile of this device. */
export async function pushProfileToAccount(): Promise<void> {}

export async function syncAvatarUnlocksWithAccount(): Promise<void> {}
