import type { BackendData } from "./data";

/** Somebody who takes part in a season. */
export interface SeasonPlayer {
  season: string;
  /** Whoever knows it can book and claim in its name: it is told to nobody else. */
  identity: string;
  xp: number;
  /** By the tier's number: what it paid, and the id of the claim that got it. */
  claims: Record<string, { claim_id?: string; reward: Record<string, unknown> }>;
}

declare module "./data" {
  interface BackendTables {
    seasonPlayers?: SeasonPlayer[];
    /** By the account's id: the one identity of all its devices, and those that went over into it. */
    seasonIdentities?: Record<string, { identity: string; earlier: string[] }>;
  }
}

const accountOfIdentity = ({ tables }: BackendData, identity: string): string | undefined =>
  tables.accounts?.find(({ id }) => id === identity)?.id ??
  Object.entries(tables.seasonIdentities ?? {}).find(
    ([, own]) => own.identity === identity || own.earlier.includes(identity),
  )?.[0];

/** A place names an identity of its own, or one that was there before it. */
const isPlaceOf = (place: { id: string; season_identity?: string }, identity: string) =>
  place.id === identity || place.season_identity === identity;

/** Whose identity it is, also when it is only an account's place on the board. */
export const ownerOf = (data: BackendData, identity: string): string | undefined =>
  accountOfIdentity(data, identity) ??
  data.tables.leaderboard?.find((place) => isPlaceOf(place, identity))?.account_id;

/** A device may still use the identity that it had before it signed in. */
export function currentIdentity(data: BackendData, identity: string): string {
  const account = accountOfIdentity(data, identity);
  return (account && data.tables.seasonIdentities?.[account]?.identity) || identity;
}

/**
 * The place on the public board that belongs to an identity; who has none stays unnamed. For an account that took
 * none itself it is the one of its device.
 */
export function boardEntryOf(data: BackendData, identity: string) {
  const { leaderboard = [], seasonIdentities = {} } = data.tables;
  const account = ownerOf(data, identity);
  const earlier = (account && seasonIdentities[account]?.earlier) || [];
  return (
    leaderboard.find(({ account_id }) => account_id && account_id === account) ??
    leaderboard.find(
      (place) => !place.account_id && [identity, ...earlier].some((one) => isPlaceOf(place, one)),
    )
  );
}

export const findPlayer = (
  { tables }: BackendData,
  season: string,
  identity: string,
): SeasonPlayer | undefined =>
  tables.seasonPlayers?.find((player) => player.season === season && player.identity === identity);

/** The season's ranking, the best first; without points, or banned from the board, one has no place in it. */
export const placesOf = (data: BackendData, season: string): SeasonPlayer[] =>
  (data.tables.seasonPlayers ?? [])
    .filter((player) => player.season === season && player.xp > 0)
    .filter(({ identity }) => !boardEntryOf(data, identity)?.banned)
    .sort((a, b) => b.xp - a.xp);

/** What was reached under one identity goes over to the other: points add up, a claimed tier stays claimed. */
function moveProgress(data: BackendData, from: string, to: string): void {
  for (const player of data.tables.seasonPlayers ?? []) {
    if (player.identity !== from) continue;
    const other = findPlayer(data, player.season, to);
    if (!other) {
      player.identity = to;
      continue;
    }
    other.xp += player.xp;
    other.claims = { ...player.claims, ...other.claims };
  }
  data.tables.seasonPlayers = data.tables.seasonPlayers?.filter(({ identity }) => identity !== from);
}

/**
 * The account's identity. What was booked under the account's own id comes along, and what a device did before it
 * signed in, unless another account did it.
 */
export function adoptIdentity(data: BackendData, account: string, local: string): string {
  const owner = ownerOf(data, local);
  const isOwn = owner === undefined || owner === account;
  data.tables.seasonIdentities ??= {};
  const own = (data.tables.seasonIdentities[account] ??= { identity: isOwn ? local : account, earlier: [] });
  for (const earlier of isOwn ? [account, local] : [account]) {
    if (earlier === own.identity || own.earlier.includes(earlier)) continue;
    moveProgress(data, earlier, own.identity);
    own.earlier.push(earlier);
  }
  return own.identity;
}

export function forgetSeasons({ tables }: BackendData, account: string): void {
  const identity = tables.seasonIdentities?.[account]?.identity ?? account;
  tables.seasonPlayers = tables.seasonPlayers?.filter((player) => player.identity !== identity);
  delete tables.seasonIdentities?.[account];
}
