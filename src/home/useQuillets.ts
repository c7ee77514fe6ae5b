import { useEffect, useState } from "react";
import { readUserSession, useUserSession } from "#/account/session";
import { errorName } from "#/lib/errorMessage";
import { useWindowEvent, type WindowEvents } from "#/lib/events";
import { readStoredJson, readStoredText, removeStored } from "#/lib/storage";
import { useLatest } from "#/lib/useLatest";
import { requestBackend } from "#/platform/backend";

const PENDING_KEY = "quillaby_pending_quillets";

type Reward = Pick<WindowEvents["quillets:earned"], "amount" | "newBalance">;

/** Nothing when the service doesn't say it, or when nobody or somebody else is signed in by then. */
async function fetchBalance(): Promise<number | undefined> {
  const token = readUserSession()?.token;
  if (!token) return undefined;
  const answer = await requestBackend<{ success?: boolean; balance?: number }>("GET", "/shop/balance", {
    token,
  });
  if (!answer.ok || answer.body?.success !== true || readUserSession()?.token !== token) return undefined;
  return answer.body.balance;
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
  const { isLoggedIn, user } = useUserSession();
  const accountId = user?.id;
  const [balance, setBalance] = useState(0);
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

  const readBalance = useLatest((failure: string) => {
    fetchBalance().then(
      (now) => {
        if (now !== undefined) setBalance(now);
      },
      (error: unknown) => console.error(failure, errorName(error)),
    );
  });
  useWindowEvent("quillets-balance-update", () => readBalance.current("Failed to refresh balance:"));
  useEffect(() => {
    if (isLoggedIn) readBalance.current("[Shop] Failed to load balance:");
    else setBalance(0);
  }, [isLoggedIn, accountId, round, readBalance]);

  return {
    balance,
    setBalance,
    earned,
    forgetEarned: () => setEarned(undefined),
    isShopCalling,
    answerShop: () => setShopCalling(false),
  };
}
