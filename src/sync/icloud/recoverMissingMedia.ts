/** Fetches a file that is missing on this device, as base64; null while nothing is synchronised. */
export async function recoverMissingMedia(_path: string): Promise<string | null> {
  return null;
}
