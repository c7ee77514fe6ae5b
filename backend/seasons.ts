import type { BackendData } from "./data";
import { purseOf } from "./purse";
import { pointsField, RefusedRequest, type Route, textField } from "./route";
import { findSeason, isOver, type Season, seasonAt, type Tier, tierAt } from "./seasonCalendar";
import { currentIdentity, findPlayer, listOwners, placesOf, type SeasonPlayer } from "./seasonPlayers";

/** Whoever takes part gets each point twice. */
const POINTS_FACTOR = 2;

const identityField = (data: BackendData, body: Record<string, unknown>) =>
  currentIdentity(data, textField(body, "user_id"));

const titleAt = (tier: number) => (tier >= 6 ? "final" : tier >= 3 ? "mid" : undefined);

/** As the pages know it. */
function participationOf(season: Season, { xp, claims }: SeasonPlayer) {
  const tier = tierAt(season, xp);
  const title = titleAt(tier);
  return {
    opted_in: true,
    current_xp: xp,
    current_tier: tier,
    ...Object.fromEntries(
      season.tiers.map(({ tier_number: n }) => [`tier_${n}_claimed`, Object.hasOwn(claims, n) ? 1 : 0]),
    ),
    ...(title ? { earned_title_key: title } : {}),
  };
}

function progressOf(data: BackendData, identity: string) {
  const season = seasonAt();
  const player = findPlayer(data, season.id, currentIdentity(data, identity));
  return player && participationOf(season, player);
}

/** The seasons that are over and in which the identity took part. */
function pastSeasons({ tables }: BackendData, identity: string) {
  return (tables.seasonPlayers ?? []).flatMap((player) => {
    const season = player.identity === identity ? findSeason(player.season) : undefined;
    return season && isOver(season) ? [{ season, player }] : [];
  });
}

const pick = (record: Season, prefix: string) =>
  Object.fromEntries(Object.entries(record).filter(([field]) => field.startsWith(prefix)));

const REWARDS: Record<Tier["reward_type"], (tier: Tier) => Record<string, unknown>> = {
  xp: ({ reward_xp }) => ({ type: "xp", xp: reward_xp }),
  avatar: ({ reward_avatar_id }) => ({
    type: "avatar",
    avatar_id: reward_avatar_id,
    avatar_type: "accessory",
  }),
  quillets: ({ reward_quillets }) => ({ type: "quillets", quillets: reward_quillets, credited: true }),
};

/** Why a tier isn't paid now; nothing when it is. */
function refusal(data: BackendData, tier: Tier, player: SeasonPlayer, reached: number, account: string) {
  if (Object.hasOwn(player.claims, tier.tier_number)) return "already_claimed";
  if (reached < tier.tier_number) return "not_reached";
  const owner = listOwners(data).ownerOf(player.identity);
  if (account && owner && owner !== account) return "other_account";
  if (tier.reward_type !== "quillets") return undefined;
  return data.tables.accounts?.some(({ id }) => id === account) ? undefined : "login_required";
}

/** Pays a tier once. Nothing waits between the look and the payment, so of two requests one gets it. */
const claimReward: Route = async ({ body, data }) => {
  const season = findSeason(textField(body, "season_id"));
  const player = season && findPlayer(data, season.id, identityField(data, body));
  const tier = season?.tiers.find(({ tier_number }) => tier_number === body.tier_number);
  if (!season || !player || !tier) throw new RefusedRequest(404, "not_found");
  const claim_id = typeof body.claim_id === "string" ? body.claim_id : undefined;
  const account = typeof body.user_account_id === "string" ? body.user_account_id : "";
  const earlier = player.claims[tier.tier_number];
  // The first answer got lost on its way.
  const isAgain = claim_id !== undefined && earlier?.claim_id === claim_id;
  const error = isAgain ? undefined : refusal(data, tier, player, tierAt(season, player.xp), account);
  if (error) {
    const reward_amount = tier.reward_xp ?? tier.reward_quillets ?? 1;
    return { body: { success: false, error, reward_type: tier.reward_type, reward_amount } };
  }
  const reward = isAgain ? earlier!.reward : REWARDS[tier.reward_type](tier);
  if (!isAgain) {
    player.claims[tier.tier_number] = { ...(claim_id === undefined ? {} : { claim_id }), reward };
    if (tier.reward_quillets) purseOf(data, account).quillets += tier.reward_quillets;
  }
  await data.save();
  return { body: { success: true, reward } };
};

export const SEASON_ROUTES: Record<string, Route> = {
  "GET /seasons/active": ({ data, query }) => {
    const participation = progressOf(data, query.get("user_id") ?? "");
    return { body: { success: true, season: seasonAt(), ...(participation ? { participation } : {}) } };
  },
  "GET /seasons/progress/:identity": ({ data, params: { identity = "" } }) => ({
    body: { success: true, participation: progressOf(data, identity) ?? null },
  }),

  "POST /seasons/opt-in": async ({ body, data }) => {
    const season = seasonAt();
    const identity = identityField(data, body);
    if (body.season_id !== season.id) throw new RefusedRequest(409, "season_over");
    if (!findPlayer(data, season.id, identity)) {
      const player = { season: season.id, identity, xp: 0, claims: {} };
      data.tables.seasonPlayers = [...(data.tables.seasonPlayers ?? []), player];
    }
    await data.save();
    return { body: { success: true } };
  },

  "POST /seasons/add-xp": async ({ body, data }) => {
    const season = seasonAt();
    const player = findPlayer(data, season.id, identityField(data, body));
    if (!player) return { body: { success: false, noParticipation: true } };
    const previous_tier = tierAt(season, player.xp);
    player.xp += POINTS_FACTOR * pointsField(body, "xp_amount");
    const { xp } = player;
    await data.save();
    return { body: { success: true, current_xp: xp, current_tier: tierAt(season, xp), previous_tier } };
  },

  "POST /seasons/claim-reward": claimReward,

  "GET /seasons/earned-titles/:identity": ({ data, params: { identity = "" } }) => {
    const titles = pastSeasons(data, currentIdentity(data, identity)).flatMap(({ season, player }) => {
      const key = titleAt(tierAt(season, player.xp));
      return key
        ? [{ earned_title_key: key, end_date: season.end_date, ...pick(season, `title_${key}_`) }]
        : [];
    });
    return { body: { success: true, titles } };
  },

  "POST /seasons/podium-status": ({ body, data }) => {
    const podiums = pastSeasons(data, identityField(data, body)).flatMap(({ season, player }) => {
      const rank = placesOf(data, season.id).findIndex((one) => one.player === player) + 1;
      return rank >= 1 && rank <= 3 ? [{ rank, season_id: season.id, ...pick(season, "name_") }] : [];
    });
    return { body: { success: true, podiums } };
  },
};
