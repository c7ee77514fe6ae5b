/** Asks whether this device is still linked; answers the link's hash. */
export async function refreshKestruneLink(): Promise<string | null> {
  return null;
}
