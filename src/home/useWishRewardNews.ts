import { useEffect, useState } from "react";
import { useAccountInit } from "#/account/init/context";
import { useNotifications } from "#/account/notifications/context";
import { useUserSession } from "#/account/session";
import { isRewardOnItsWay } from "#/account/wishes/rewardClaims";
import { fetchRewards, readThisWisher } from "#/account/wishes/wishService";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { noteText, readStoredJson } from "#/lib/storage";
import { fill, pick } from "#/lib/text";
import { useLatest } from "#/lib/useLatest";

const NOTIFIED_KEY = "wishlist_reward_notified";

const NOTICES = {
  de: {
    title: "🎁 Dein Wunsch wurde umgesetzt!",
    one: "Eine Belohnung wartet auf dich. Öffne die Wunschliste!",
    more: "{n} Belohnungen warten auf dich. Öffne die Wunschliste!",
  },
  en: {
    title: "🎁 Your wish was implemented!",
    one: "A reward awaits you. Open the wishlist!",
    more: "{n} rewards await you. Open the wishlist!",
  },
  es: {
    title: "🎁 ¡Tu deseo fue implementado!",
    one: "Te espera una recompensa. ¡Abre la lista de deseos!",
    more: "Te esperan {n} recompensas. ¡Abre la lista de deseos!",
  },
  fr: {
    title: "🎁 Ton souhait a été réalisé!",
    one: "Une récompense t'attend. Ouvre la liste de souhaits !",
    more: "{n} récompenses t'attendent. Ouvre la liste de souhaits !",
  },
  it: {
    title: "🎁 Il tuo desiderio è stato realizzato!",
    one: "Una ricompensa ti aspetta. Apri la lista dei desideri!",
    more: "{n} ricompense ti aspettano. Apri la lista dei desideri!",
  },
};

/** A full device can't note them: without this each look would announce them again. */
const announcedHere = new Set<unknown>();

function readNotified(): unknown[] {
  const stored = readStoredJson<unknown>(NOTIFIED_KEY, []);
  return Array.isArray(stored) ? stored : [];
}

/**
 * Whether a reward waits for a wish that came true; each is announced once. Looks again whenever `round`
 * changes: the wish list has been open, and a reward may be gone.
 */
export function useWishRewardNews(isReady: boolean, round: number): boolean {
  const [hasRewards, setHasRewards] = useState(false);
  const { lang } = useLanguage();
  const { data, isInitialized } = useAccountInit();
  const { isLoggedIn, user } = useUserSession();
  const accountId = user?.id;
  const announce = useLatest(useNotifications().addNotification);

  useEffect(() => {
    if (!isReady) return;
    if (isInitialized && data?.wishlistRewards === 0) return setHasRewards(isRewardOnItsWay());
    if (isInitialized && (data?.wishlistRewards ?? 0) > 0) setHasRewards(true);
    if (!isLoggedIn) return;

    let isCurrent = true;
    const look = async () => {
      const wisher = await readThisWisher(accountId);
      if (!wisher.deviceHash) return;
      const rewards = await fetchRewards(wisher);
      if (!isCurrent) return;
      setHasRewards(rewards.length > 0 || isRewardOnItsWay());
      const notified = readNotified();
      const fresh = rewards
        .map(({ id }) => id)
        .filter((id) => !notified.includes(id) && !announcedHere.has(id));
      if (fresh.length === 0) return;
      const { title, one, more } = pick(lang, NOTICES);
      announce.current({
        type: "wishlist_reward",
        title,
        message: fresh.length === 1 ? one : fill(more, { n: fresh.length }),
        action: { route: "/about", event: "open-wishlist" },
      });
      for (const id of fresh) announcedHere.add(id);
      noteText(NOTIFIED_KEY, JSON.stringify([...notified, ...fresh]));
    };
    look().catch((error: unknown) => console.error("Failed to check wishlist rewards:", errorName(error)));
    return () => {
      isCurrent = false;
    };
  }, [isReady, round, lang, data, isInitialized, isLoggedIn, accountId, announce]);
  return hasRewards;
}
