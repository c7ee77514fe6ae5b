import { createClaims } from "#/lib/claims";
import { type ClaimedReward, claimReward, type WisherIds, type WishReward } from "./wishService";

/** The service lists a reward no more once it has given it away: until it is kept here, only its claim knows it. */
interface Claim {
  reward: Pick<WishReward, "id" | "title">;
  wisher: WisherIds;
  key: string;
}

/** Keeps what came. When it throws, the gift is fetched once more later. */
type Keep = (gift: ClaimedReward, reward: Claim["reward"]) => Promise<void>;

const claims = createClaims<Claim>(
  "wishlist_claims",
  ({ reward, wisher, key }) => Boolean(key && wisher) && reward?.id !== undefined,
);

export const isRewardOnItsWay = claims.isAnyOnItsWay;

/** Nothing when the service refuses it. */
const fetchGift = (keep: Keep) => async (claim: Claim) => {
  const gift = await claimReward(claim.reward.id, claim.wisher, claim.key);
  if (gift) await keep(gift, claim.reward);
  return gift;
};

/** Throws unless the reward has come and is kept. */
export async function fetchReward(
  { id, title }: WishReward,
  { deviceHash, leaderboardId, accountId }: WisherIds,
  keep: Keep,
): Promise<ClaimedReward> {
  const gift = await claims.claim(
    ({ reward }) => reward.id === id,
    () => ({
      reward: { id, title },
      wisher: { deviceHash, leaderboardId, accountId } as WisherIds,
      key: crypto.randomUUID(),
    }),
    fetchGift(keep),
  );
  if (!gift) throw new TypeError("Claim refused");
  return gift;
}

/** Fetches what didn't arrive before; answers what has come now. */
export async function fetchLateRewards(keep: Keep): Promise<ClaimedReward[]> {
  const late = await claims.repeat(fetchGift(keep));
  return late.flatMap(({ answer }) => answer ?? []);
}
