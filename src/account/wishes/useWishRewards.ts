import { useCallback, useEffect, useRef, useState } from "react";
import { useLevel } from "#/achievements/level/context";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { fill, pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";
import { useNotifications } from "../notifications/context";
import { keepAvatarCode } from "./avatarCodes";
import { fetchLateRewards, fetchReward } from "./rewardClaims";
import { type ClaimedReward, fetchRewards, type ThisWisher, type WishReward } from "./wishService";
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
  const ending = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(ending.current), []);

  const keep = useLatest(async (gift: ClaimedReward, { title }: Pick<WishReward, "title">) => {
    const { avatar_code: code, avatar_type: avatarType, avatar_id: avatarId, xp_reward: xp = 0 } = gift;
    if (code) {
      keepAvatarCode({ code, avatarType, avatarId, wishTitle: title, claimedAt: new Date().toISOString() });
    }
    // A device that couldn't book them still has its old total.
    if (xp > 0 && (await addXP(xp, 0)).totalXP < xp) throw new Error("The points weren't booked");
    if (!code) return;
    const notice = pick(lang, AVATAR_CODE_NOTICE);
    const message = fill(notice.message, { code });
    addNotification({ type: "wishlist_reward", title: notice.title, message });
  });

  const show = useCallback(({ avatar_code: code, xp_reward: xp = 0 }: ClaimedReward) => {
    setClaiming(true);
    setResult({ ...(xp > 0 ? { xp } : {}), ...(code ? { code } : {}) });
    clearTimeout(ending.current);
    ending.current = setTimeout(
      () => {
        setResult(null);
        setClaiming(false);
        setShown(false);
      },
      code ? CODE_SHOWN_MS : POINTS_SHOWN_MS,
    );
  }, []);

  const load = useCallback(
    async (takesNone = false) => {
      try {
        const late = await fetchLateRewards((...came) => keep.current(...came));
        for (const gift of late) show(gift);
        const found = await fetchRewards(await readWisher());
        if (found.length === 0 && !takesNone) return;
        setRewards(found);
        setShown(true);
      } catch (error) {
        console.error("Failed to load rewards:", errorName(error));
      }
    },
    [readWisher, keep, show],
  );
  useEffect(() => {
    if (isOpen) void load();
  }, [isOpen, load]);

  const claim = async (reward: WishReward) => {
    setClaiming(true);
    try {
      const wisher = await readWisher();
      if (!wisher.deviceHash && !wisher.leaderboardId && !wisher.accountId) {
        console.warn("[WishlistModal] Cannot claim: no identifiers available");
        return setClaiming(false);
      }
      console.info("[WishlistModal] Claiming reward:", reward.id);
      const gift = await fetchReward(reward, wisher, (...came) => keep.current(...came));
      const { xp_reward: xp, avatar_code: code } = gift;
      console.info("[WishlistModal] Reward claimed:", { id: reward.id, xp, hasCode: Boolean(code) });
      setRewards((all) => all.filter(({ id }) => id !== reward.id));
      show(gift);
    } catch (error) {
      console.error("Failed to claim reward:", errorName(error));
      setClaiming(false);
      // Only the answer may have got lost, or it was fetched elsewhere meanwhile.
      void load(true);
    }
  };

  return { rewards: isShown && !isClaiming ? rewards : [], result, claim };
}
