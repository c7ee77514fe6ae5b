import { errorName } from "#/lib/errorMessage";
import { inTurnAcrossWindows } from "#/lib/queue";
import { readStoredJson, removeStored, writeStoredJson } from "#/lib/storage";
import { type ClaimedReward, claimReward, type WisherIds, type WishReward } from "./wishService";

/**
 * A reward on its way to this device. The service gives it away once and then lists it no more, so its claim
 * stays here until everything that came is kept: a lost answer, a full device or a page that dies costs nothing,
 * and the same claim again brings the same gift.
 */
interface Claim {
  reward: Pick<WishReward, "id" | "title">;
  wisher: WisherIds;
  key: string;
}

/** Keeps what came. When it throws, the gift is fetched once more later. */
type Keep = (gift: ClaimedReward, reward: Claim["reward"]) => Promise<void>;

const KEY = "wishlist_claims";

function readClaims(): Claim[] {
  const stored = readStoredJson<unknown>(KEY, []);
  if (!Array.isArray(stored)) return [];
  return (stored as (Partial<Claim> | null)[]).filter(
    (claim): claim is Claim => Boolean(claim?.key && claim.wisher) && claim?.reward?.id !== undefined,
  );
}

export const isRewardOnItsWay = (): boolean => readClaims().length > 0;

function forget({ key }: Claim): void {
  const others = readClaims().filter((claim) => claim.key !== key);
  // Nothing is written where nothing is left: that works on a full device, too.
  if (others.length > 0) writeStoredJson(KEY, others);
  else removeStored(KEY);
}

async function fetchGift(claim: Claim, keep: Keep): Promise<ClaimedReward> {
  const gift = await claimReward(claim.reward.id, claim.wisher, claim.key);
  if (!gift) {
    forget(claim);
    throw new TypeError("Claim refused");
  }
  await keep(gift, claim.reward);
  forget(claim);
  return gift;
}

/** One at a time in all windows: none keeps once more what another is keeping. */
const inTurn = <T>(task: () => Promise<T>) => inTurnAcrossWindows("wish-claims", task);

/** Throws unless the reward has come and is kept. */
export const fetchReward = (
  { id, title }: WishReward,
  { deviceHash, leaderboardId, accountId }: WisherIds,
  keep: Keep,
): Promise<ClaimedReward> =>
  inTurn(() => {
    const known = readClaims().find(({ reward }) => reward.id === id);
    const wisher = { deviceHash, leaderboardId, accountId } as WisherIds;
    const claim = known ?? { reward: { id, title }, wisher, key: crypto.randomUUID() };
    // Where there is no room for the claim, there is none for the gift: then it stays with the service.
    if (!known) writeStoredJson(KEY, [...readClaims(), claim]);
    return fetchGift(claim, keep);
  });

/** Fetches what didn't arrive before; answers what has come now. */
export async function fetchLateRewards(keep: Keep): Promise<ClaimedReward[]> {
  if (!isRewardOnItsWay()) return [];
  return inTurn(async () => {
    const gifts: ClaimedReward[] = [];
    for (const claim of readClaims()) {
      try {
        gifts.push(await fetchGift(claim, keep));
      } catch (error) {
        console.error("Failed to claim reward:", errorName(error));
      }
    }
    return gifts;
  });
}
