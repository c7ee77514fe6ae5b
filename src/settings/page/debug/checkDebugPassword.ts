import { sha256Hex } from "#/lib/crypto/digest";
import { buildSetting } from "#/lib/env";

/** The build knows only the password's digest. Without one, no password is right. */
export async function checkDebugPassword(text: string): Promise<boolean> {
  const digest = buildSetting("DEBUG_PASSWORD_DIGEST");
  return digest !== "" && (await sha256Hex(text)) === digest;
}
