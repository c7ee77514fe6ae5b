import { useEffect, useState } from "react";
import { readUserSession, useUserSession } from "#/account/session";
import { useLanguage } from "#/i18n/context";
import { errorName } from "#/lib/errorMessage";
import { useWindowEvent, type WindowEvents } from "#/lib/events";
import { readStoredJson, readStoredText, removeStored } from "#/lib/storage";
import { useLatest } from "#/lib/useLatest";
import { requestBackend } from "#/platform/backend";

const PENDING_KEY = "quillaby_pending_quillets";

type Reward = Pick<WindowEvents["quillets:earned"], "amount" | "newBalance">;

/** Nothing when nobody is signed in any more, or somebody else is. */
async function ask<T extends { success?: boolean }>(path: string): Promise<T | undefined> {
  const token = readUserSession()?.token;
  if (!token) return undefined;
  const { ok, body } = await requestBackend<T>("GET", path, { token });
  return ok && body?.success === true && readUserSession()?.token === token ? body : undefined;
}

/** What came in while the home page wasn't there. */
function takePendingReward(): Reward | undefined {
  if (readStoredText(PENDING_KEY) === null) return undefined;
  const reward = readStoredJson<Partial<Reward> | null>(PENDING_KEY, null);
  removeStored(PENDING_KEY);
  if (typeof reward?.amount === "number") return { ...reward, amount: reward.amount };
  console.error("Failed to parse pending Quillets:", typeof reward);
  return undefined;
}

/** The account's Quillets as the home page shows them. Asks again whenever `round` changes. */
export function useQuillets(round: string) {
  const { lang } = useLanguage();
  const { isLoggedIn, user } = useUserSession();
  const accountId = user?.id;
  const [balance, setBalance] = useState(0);
  const [hasClaimableQuests, setHasClaimableQuests] = useState(false);
  /** The last reward, until the shop has celebrated it. */
  const [earned, setEarned] = useState<number>();
  const [isShopCalling, setShopCalling] = useState(false);

  const celebrate = useLatest(({ amount, newBalance }: Reward) => {
    setBalance((known) => newBalance ?? known + amount);
    setShopCalling(true);
    setEarned(amount);
  });
  useEffect(() => {
    const reward = takePendingReward();
    if (reward) celebrate.current(reward);
  }, [celebrate]);
  useWindowEvent("quillets:earned", (reward) => {
    removeStored(PENDING_KEY);
    celebrate.current(reward);
  });

  const readBalance = async () => {
    const answer = await ask<{ success?: boolean; balance?: number }>("/shop/balance");
    if (answer?.balance !== undefined) setBalance(answer.balance);
  };
  useWindowEvent("quillets-balance-update", () => {
    readBalance().catch((error: unknown) => console.error("Failed to refresh balance:", errorName(error)));
  });
  const readAll = useLatest(async () => {
    await readBalance();
    const quests = await ask<{ success?: boolean; hasClaimable?: boolean }>(`/quests?lang=${lang}`);
    if (quests) setHasClaimableQuests(quests.hasClaimable === true);
  });
  useEffect(() => {
    if (isLoggedIn) {
      readAll
        .current()
        .catch((error: unknown) => console.error("[Shop] Failed to load balance:", errorName(error)));
    } else {
      setBalance(0);
      setHasClaimableQuests(false);
    }
  }, [isLoggedIn, accountId, lang, round, readAll]);

  return {
    balance,
    setBalance,
    hasClaimableQuests,
    earned,
    forgetEarned: () => setEarned(undefined),
    isShopCalling,
    answerShop: () => setShopCalling(false),
  };
}
