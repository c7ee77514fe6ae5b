import { useEffect, useRef, useState } from "react";
import type { PlaceRecord } from "#/content/place";
import { useAvatarNews } from "../../widget/storedAvatar";
import { type Profile, readProfile, saveHome } from "./profile";

/** A face that comes a moment later than the page would flicker in. */
const AVATAR_REST_MS = 300;

/** The profile as it holds now, whoever changes it. */
export function useProfile() {
  const [profile, setProfile] = useState<Profile>();
  const [isUnreadable, setUnreadable] = useState(false);
  const [isAvatarReady, setAvatarReady] = useState(false);
  const reads = useRef(0);

  const load = async () => {
    const read = ++reads.current;
    try {
      const found = await readProfile();
      if (read !== reads.current) return;
      setProfile(found);
      setUnreadable(false);
    } catch (error) {
      console.error("The profile couldn't be read:", error);
      setUnreadable(true);
    }
  };
  useAvatarNews(() => void load());

  const isLoaded = profile !== undefined;
  useEffect(() => {
    if (!isLoaded) return;
    const timer = setTimeout(() => setAvatarReady(true), AVATAR_REST_MS);
    return () => clearTimeout(timer);
  }, [isLoaded]);

  return {
    profile,
    /** Nothing is known yet, and asking again may help. */
    isUnreadable: isUnreadable && !isLoaded,
    isAvatarReady,
    reload: () => void load(),
    /** Shows the new home at once. Fails when it can't be stored; then the old one is back. */
    changeHome: async (home: PlaceRecord | null) => {
      setProfile((before) => before && { ...before, home });
      try {
        await saveHome(home);
      } catch (error) {
        await load();
        throw error;
      }
    },
  };
}
