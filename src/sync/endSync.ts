/** For whoever deletes the journal: it must not come back from another device. A failure stops nobody. */
export async function endSync(): Promise<void> {
  try {
    // The lock screen, too, can delete it, and begins without the sync.
    const { disableICloudSync } = await import("./icloud/icloudSync");
    await disableICloudSync();
  } catch (error) {
    console.error("Failed to switch the sync off:", error);
  }
}
