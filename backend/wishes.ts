import { randomBytes, randomUUID } from "node:crypto";
import { refuseBannedDevice } from "./accounts";
import type { BackendData } from "./data";
import { RefusedRequest, type Route, type RouteRequest, SUCCESS, textField } from "./route";

/** Whose a wish is: the device, its place on the board and the account, as far as there are any. */
const IDENTIFIERS = ["device_hash", "leaderboard_id", "user_account_id"] as const;
type Wisher = Partial<Record<(typeof IDENTIFIERS)[number], string>>;

interface Wish extends Wisher {
  id: string;
  title: string;
  description: string | null;
  /** Open at once. "planned", "implemented" and anything else are entered by hand. */
  status: string;
  submitted_by_username: string;
  email?: string;
  created_at: string;
  /** Each device has one vote. */
  votes: Record<string, 1 | -1>;
  // Entered by hand with "implemented"
  implemented_at?: string;
  implemented_in_version?: string;
  /** Without one the usual points are given. */
  reward?: { xp?: number; avatar?: { item_type: string; item_id: string } };
  /** Once the reward is given away: by which key, and the code that came with it. */
  claimed?: { key?: string; code?: string };
}

declare module "./data" {
  interface BackendTables {
    wishes?: Wish[];
  }
}

const USUAL_REWARD: NonNullable<Wish["reward"]> = { xp: 100 };
const TITLE_LENGTH = 200;

const optionalText = (value: unknown): string | undefined =>
  typeof value === "string" && value !== "" ? value : undefined;

/** Whoever a request names. */
export const wisherOf = (valueOf: (name: string) => unknown): Wisher =>
  Object.fromEntries(
    IDENTIFIERS.flatMap((name) => {
      const value = optionalText(valueOf(name));
      return value === undefined ? [] : [[name, value]];
    }),
  );

const isFrom = (wish: Wish, wisher: Wisher) =>
  IDENTIFIERS.some((name) => wisher[name] !== undefined && wisher[name] === wish[name]);

/** The implemented wishes of somebody that still have a reward to give. */
export const rewardsFor = ({ tables }: BackendData, wisher: Wisher): Wish[] =>
  (tables.wishes ?? []).filter(
    (wish) => wish.status === "implemented" && !wish.claimed && isFrom(wish, wisher),
  );

const rewardType = ({ xp = 0, avatar }: NonNullable<Wish["reward"]>) =>
  avatar ? (xp > 0 ? "both" : "avatar") : "xp";

/** Nobody learns from the list which device or account a wish came from. */
function publicPart({ id, title, description, status, votes, submitted_by_username, ...wish }: Wish) {
  const all = Object.values(votes);
  const upvotes = all.filter((vote) => vote === 1).length;
  const { created_at, implemented_at, implemented_in_version } = wish;
  const told = { id, title, description, status, submitted_by_username, created_at };
  return { ...told, implemented_at, implemented_in_version, upvotes, downvotes: all.length - upvotes };
}

function wishOf({ data, params }: RouteRequest): Wish {
  const wish = data.tables.wishes?.find(({ id }) => id === params.id);
  if (!wish) throw new RefusedRequest(404, "No such wish");
  return wish;
}

const file: Route = async ({ body, data }) => {
  refuseBannedDevice(data, body.device_hash);
  const title = textField(body, "title", /\S/).slice(0, TITLE_LENGTH);
  const description = optionalText(body.description) ?? null;
  const wisher = wisherOf((name) => body[name]);
  const wishes = data.tables.wishes ?? [];
  // Whoever got no answer sends it again, perhaps while the first is still being written.
  const isKnown = wishes.some(
    (wish) =>
      wish.status === "approved" &&
      wish.title === title &&
      wish.description === description &&
      isFrom(wish, wisher),
  );
  if (isKnown) {
    await data.save();
    return SUCCESS;
  }
  const wish: Wish = {
    id: randomUUID(),
    title,
    description,
    status: "approved",
    submitted_by_username: optionalText(body.username) ?? "",
    ...wisher,
    created_at: new Date().toISOString(),
    votes: {},
  };
  const email = optionalText(body.email);
  if (email) wish.email = email;
  data.tables.wishes = [...wishes, wish];
  await data.save();
  return { status: 201, body: { success: true, id: wish.id } };
};

/** The same arrow again takes the vote back, the other one turns it round. */
const vote: Route = async (request) => {
  const { body, data } = request;
  refuseBannedDevice(data, body.device_hash);
  const device = textField(body, "device_hash");
  if (body.vote !== 1 && body.vote !== -1) throw new RefusedRequest(400, "Invalid vote");
  const wish = wishOf(request);
  if (wish.status === "implemented") throw new RefusedRequest(409, "Already implemented");
  const { [device]: before, ...others } = wish.votes;
  const isTakenBack = before === body.vote;
  wish.votes = isTakenBack ? others : { ...others, [device]: body.vote };
  await data.save();
  return {
    body: isTakenBack
      ? { success: true, action: "removed" }
      : { success: true, action: before ? "changed" : "added", newVote: body.vote },
  };
};

/** Gives a reward away once. Who got no answer asks again with the same key and hears it again. */
const claimReward: Route = async (request) => {
  const { body, data } = request;
  const wish = wishOf(request);
  if (
    wish.status !== "implemented" ||
    !isFrom(
      wish,
      wisherOf((name) => body[name]),
    )
  ) {
    throw new RefusedRequest(403, "Not allowed");
  }
  const { xp = 0, avatar } = wish.reward ?? USUAL_REWARD;
  const key = optionalText(body.claim_key);
  if (wish.claimed && (key === undefined || wish.claimed.key !== key)) {
    throw new RefusedRequest(409, "Already claimed");
  }
  if (!wish.claimed) {
    wish.claimed = { key };
    if (avatar) {
      const code = `WISH-${randomBytes(5).toString("hex").toUpperCase()}`;
      data.tables.avatarCodes = { ...data.tables.avatarCodes, [code]: { ...avatar } };
      wish.claimed.code = code;
    }
  }
  await data.save();
  const { code } = wish.claimed;
  const item = avatar && { avatar_code: code, avatar_type: avatar.item_type, avatar_id: avatar.item_id };
  return { body: { success: true, xp_reward: xp, ...item } };
};

export const WISH_ROUTES: Record<string, Route> = {
  "GET /wishes": ({ data, query }) => {
    const status = query.get("status") ?? "all";
    const device = query.get("device_hash") ?? "";
    const wishes = (data.tables.wishes ?? []).filter((wish) => status === "all" || wish.status === status);
    const userVotes = Object.fromEntries(
      wishes.flatMap(({ id, votes }) => (Object.hasOwn(votes, device) ? [[id, votes[device]]] : [])),
    );
    return { body: { success: true, wishes: wishes.map(publicPart), userVotes } };
  },
  "GET /wishes/my-rewards": ({ data, query }) => ({
    body: {
      success: true,
      rewards: rewardsFor(
        data,
        wisherOf((name) => query.get(name)),
      ).map(({ id, title, implemented_in_version, reward = USUAL_REWARD }) => ({
        id,
        title,
        reward_type: rewardType(reward),
        xp_reward: reward.xp ?? 0,
        implemented_in_version,
      })),
    },
  }),
  "POST /wishes": file,
  "POST /wishes/:id/vote": vote,
  "POST /wishes/:id/claim-reward": claimReward,
};
