import { useCallback, useEffect, useRef, useState } from "react";
import { useLevel } from "#/achievements/level/context";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { fill, pick } from "#/lib/text";
import { useNotifications } from "../notifications/context";
import { keepAvatarCode } from "./avatarCodes";
import { claimReward, fetchRewards, type ThisWisher, type WishReward } from "./wishService";
import { AVATAR_CODE_NOTICE } from "./wishTexts";

const POINTS_SHOWN_MS = 3000;
/** Long enough to copy it. */
const CODE_SHOWN_MS = 15_000;

export interface ClaimResult {
  xp?: number;
  code?: string;
}

/** What wishes that came true have brought their author, and how it is fetched: one reward at a time. */
export function useWishRewards(isOpen: boolean, readWisher: () => Promise<ThisWisher>) {
  const { lang } = useLanguage();
  const { addXP } = useLevel();
  const { addNotification } = useNotifications();
  const [rewards, setRewards] = useState<WishReward[]>([]);
  const [isShown, setShown] = useState(false);
  const [isClaiming, setClaiming] = useState(false);
  const [result, setResult] = useState<ClaimResult | null>(null);
  /** A repeated claim is known by it: an answer that got lost costs nothing and pays nothing twice. */
  const claimKey = useRef(crypto.randomUUID());
  const ending = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(ending.current), []);

  const load = useCallback(
    async (takesNone = false) => {
      try {
        const found = await fetchRewards(await readWisher());
        if (found.length === 0 && !takesNone) return;
        setRewards(found);
        setShown(true);
      } catch (error) {
        console.error("Failed to load rewards:", errorName(error));
      }
    },
    [readWisher],
  );
  useEffect(() => {
    if (isOpen) void load();
  }, [isOpen, load]);

  const claim = async (reward: WishReward) => {
    const { id, title } = reward;
    const wisher = await readWisher();
    if (!wisher.deviceHash && !wisher.leaderboardId && !wisher.accountId) {
      console.warn("[WishlistModal] Cannot claim: no identifiers available");
      return;
    }
    console.info("[WishlistModal] Claiming reward:", id);
    setClaiming(true);
    try {
      const gift = await claimReward(id, wisher, claimKey.current);
      const { avatar_code: code, avatar_type, avatar_id, xp_reward = 0 } = gift;
      console.info("[WishlistModal] Reward claimed:", { id, xp: xp_reward, hasCode: Boolean(code) });
      if (code) {
        const claimedAt = new Date().toISOString();
        keepAvatarCode({ code, avatarType: avatar_type, avatarId: avatar_id, wishTitle: title, claimedAt });
      }
      if (xp_reward > 0) await addXP(xp_reward, 0);
      if (code) {
        const notice = pick(lang, AVATAR_CODE_NOTICE);
        const message = fill(notice.message, { code });
        addNotification({ type: "wishlist_reward", title: notice.title, message });
      }
      setRewards((all) => all.filter((one) => one.id !== id));
      setResult({ ...(xp_reward > 0 ? { xp: xp_reward } : {}), ...(code ? { code } : {}) });
      ending.current = setTimeout(
        () => {
          setResult(null);
          setClaiming(false);
          setShown(false);
        },
        code ? CODE_SHOWN_MS : POINTS_SHOWN_MS,
      );
    } catch (error) {
      console.error("Failed to claim reward:", errorName(error));
      setClaiming(false);
      // Perhaps it was fetched elsewhere meanwhile.
      void load(true);
    }
  };

  return { rewards: isShown && !isClaiming ? rewards : [], result, claim };
}
