import { useEffect, useRef, useState } from "react";
import { api } from "#/bridge/api";
import { sendWindowEvent, useWindowEvent } from "#/lib/events";
import { useLatest } from "#/lib/useLatest";
import { type AvatarConfig, DEFAULT_AVATAR_CONFIG, readAvatarConfig } from "../catalogue";
import { wearsDrawnAvatar } from "../drawnAvatar";

/** Whether somebody has chosen the drawn avatar, and there is one. */
export const hasDrawnAvatar = async (): Promise<boolean> =>
  wearsDrawnAvatar() && Boolean(await api().db.getAvatarConfig());

/** Stores a look and tells everybody who shows it. Answers whether it is stored. */
export async function saveAvatar(config: AvatarConfig): Promise<boolean> {
  try {
    await api().db.setAvatarConfig(JSON.stringify(config));
  } catch (error) {
    console.error("Failed to save avatar:", error);
    return false;
  }
  sendWindowEvent("avatar:updated");
  return true;
}

/** Runs at the start, after each change of name or avatar, and when somebody comes back from another window. */
export function useAvatarNews(read: () => void): void {
  const latest = useLatest(read);
  useWindowEvent("avatar:updated", read);
  useEffect(() => {
    const lookAgain = () => latest.current();
    lookAgain();
    window.addEventListener("focus", lookAgain);
    return () => window.removeEventListener("focus", lookAgain);
  }, [latest]);
}

/** The stored look, always the newest; nothing until it has been read. */
export function useStoredAvatar(): AvatarConfig | null {
  const [config, setConfig] = useState<AvatarConfig | null>(null);
  const lastRead = useRef<string | null>(null);
  const asked = useRef(0);
  const answered = useRef(0);
  useAvatarNews(() => {
    const question = ++asked.current;
    api()
      .db.getAvatarConfig()
      .then((text) => {
        // A slow answer from before a save must not bring the old look back.
        if (question < answered.current) return;
        answered.current = question;
        // The same look again would only draw everything anew.
        if (text && text === lastRead.current) return;
        lastRead.current = text;
        const stored = readAvatarConfig(text);
        setConfig((shown) => stored ?? shown ?? DEFAULT_AVATAR_CONFIG);
      })
      .catch((error: unknown) => {
        console.error("Failed to load avatar:", error);
        setConfig((shown) => shown ?? DEFAULT_AVATAR_CONFIG);
      });
  });
  return config;
}
