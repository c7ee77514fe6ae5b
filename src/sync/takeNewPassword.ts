import { readStoredText } from "#/lib/storage";

/**
 * For whoever knows that this is the journal's password: with it, too, other devices join the sync from now on.
 * A failure stops nobody.
 */
export async function takeNewPassword(password: string): Promise<void> {
  if (!readStoredText("qb_icloud_sync")) return;
  try {
    const engine = await import("./icloud/icloudSync");
    await engine.takeNewPassword(password);
  } catch (error) {
    console.error("The sync keeps the old password:", error);
  }
}
