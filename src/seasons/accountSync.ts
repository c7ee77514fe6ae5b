/** Finds out under whose name season points are booked. */
export async function SeasonIdentitySync(): Promise<void> {}

/** Fetches the places won in past seasons. */
export async function syncSeasonPodiums(): Promise<void> {}
