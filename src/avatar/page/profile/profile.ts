import { api } from "#/bridge/api";
import type { PlaceRecord } from "#/content/place";
import { sendWindowEvent } from "#/lib/events";
import { betaTracking } from "#/lib/usageFlags";
import { settingOf } from "#/settings/defaults";
import type { SettingsRecord } from "#/settings/record";
import { updateSettings } from "#/settings/updateSettings";
import { type AvatarConfig, readAvatarConfig } from "../../catalogue";
import { setWearsDrawnAvatar, wearsDrawnAvatar } from "../../drawnAvatar";
import { MAX_AVATAR_BYTES } from "../../picker/avatarFile";
import { saveAvatar } from "../../widget/storedAvatar";

/** Who somebody is in the journal: read from the settings and changed there. */
export interface Profile {
  name: string;
  /** The settings' `avatarUrl`, or `DRAWN_AVATAR`. */
  avatar: string;
  home: PlaceRecord | null;
}

/** The avatar while the drawn one stands in for the chosen face; never stored as one. */
export const DRAWN_AVATAR = "pixel-avatar";

export async function readProfile(): Promise<Profile> {
  const settings = await api().settings.get();
  return {
    name: settingOf(settings, "userName"),
    avatar: (await showsDrawnAvatar()) ? DRAWN_AVATAR : settingOf(settings, "avatarUrl"),
    home: readHome(settings),
  };
}

function readHome({ homeLocation }: SettingsRecord): PlaceRecord | null {
  const isPlace = typeof homeLocation?.latitude === "number" && typeof homeLocation.longitude === "number";
  return isPlace ? homeLocation : null;
}

async function showsDrawnAvatar(): Promise<boolean> {
  // Looked at first: whoever saves a first drawn avatar puts it on while this waits.
  if (!wearsDrawnAvatar()) return false;
  try {
    if (await api().db.getAvatarConfig()) return true;
    setWearsDrawnAvatar(false);
  } catch (error) {
    console.error("🎨 loadProfile - Error:", error);
  }
  return false;
}

export async function saveUserName(name: string): Promise<void> {
  await updateSettings({ userName: name.trim() });
  sendWindowEvent("avatar:updated");
}

export async function saveHome(home: PlaceRecord | null): Promise<void> {
  await updateSettings({ homeLocation: home });
}

/** Takes an emoji's id or a picture's data. The drawn avatar is kept for another day. */
export async function wearFace(avatarUrl: string): Promise<void> {
  await updateSettings({ avatarUrl });
  setWearsDrawnAvatar(false);
  sendWindowEvent("avatar:updated");
}

export type UploadProblem = "tooLarge" | "noImage" | "unreadable" | "failed";

/** Wears a picture of one's own. Answers what has kept it from that, if anything has. */
export async function uploadAvatarImage(file: File): Promise<UploadProblem | undefined> {
  if (file.size > MAX_AVATAR_BYTES) return "tooLarge";
  if (!file.type.startsWith("image/")) return "noImage";
  let data: string;
  try {
    data = await readAsDataUrl(file);
  } catch (error) {
    console.error("Failed to read file:", error);
    return "unreadable";
  }
  try {
    await wearFace(data);
    return undefined;
  } catch (error) {
    console.error("Failed to upload image:", error);
    return "failed";
  }
}

function readAsDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error("The file can't be read"));
    reader.readAsDataURL(file);
  });
}

export const readDrawnAvatar = async (): Promise<AvatarConfig | null> =>
  readAvatarConfig(await api().db.getAvatarConfig());

/** Wears the stored drawn avatar. Answers false when there is none yet: it has to be drawn first. */
export async function wearDrawnAvatar(): Promise<boolean> {
  try {
    if (!(await api().db.getAvatarConfig())) return false;
    setWearsDrawnAvatar(true);
  } catch (error) {
    console.error("Failed to check pixel avatar:", error);
    return false;
  }
  sendWindowEvent("avatar:updated");
  return true;
}

/** Stores a drawn avatar and wears it. Answers whether both went well. */
export async function saveBuiltAvatar(config: AvatarConfig): Promise<boolean> {
  if (!(await saveAvatar(config)) || !(await wearDrawnAvatar())) return false;
  betaTracking.changedAvatar();
  return true;
}
