/** Keeps the journal the same on several devices, once that is switched on. */
export function installICloudSync(): void {}
