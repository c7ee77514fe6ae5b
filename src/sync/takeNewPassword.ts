import { readStoredText } from "#/lib/storage";

/**
 * For whoever knows that this is the journal's password: with it, too, other devices join the sync from now on, and
 * this one, should it have lost the key. `before` is the password whose place it takes. A failure stops nobody.
 */
export async function takeNewPassword(password: string, before?: string): Promise<void> {
  if (!readStoredText("qb_icloud_sync") && !readStoredText("qb_icloud_on")) return;
  try {
    const engine = await import("./icloud/icloudSync");
    await engine.takeNewPassword(password, before);
  } catch (error) {
    console.error("The sync keeps the old password:", error);
  }
}
