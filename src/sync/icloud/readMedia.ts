import { api } from "#/bridge/api";
import { recoverMissingMedia } from "./icloudSync";

/** Base64 of a photo or recording. One that hasn't come to this device yet is fetched now. */
export async function readMedia(path: string): Promise<string | null> {
  try {
    return await api().files.read(path);
  } catch (error) {
    const recovered = await recoverMissingMedia(path);
    if (!recovered) throw error;
    return recovered;
  }
}
