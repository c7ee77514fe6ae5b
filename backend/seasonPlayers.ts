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

/** Whose identity it is, also when it is only an account's place on the board. */
export const ownerOf = (data: BackendData, identity: string): string | undefined =>
  accountOfIdentity(data, identity) ?? data.tables.leaderboard?.find(({ id }) => id === identity)?.account_id;

/** A device may still use the identity that it had before it signed in. */
export function currentIdentity(data: BackendData, identity: string): string {
  const account = accountOfIdentity(data, identity);
  return (account && data.tables.seasonIdentities?.[account]?.identity) || identity;
}

/** The place on the public board that belongs to an identity; who has none stays unnamed. */
export function boardEntryOf(data: BackendData, identity: string) {
  const account = ownerOf(data, identity);
  return data.tables.leaderboard?.find(({ id, account_id }) =>
    account ? account_id === account : id === identity,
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

/** The account's identity. What a device did before it signed in comes along, unless another account did it. */
export function adoptIdentity(data: BackendData, account: string, local: string): string {
  const owner = ownerOf(data, local);
  const isOwn = owner === undefined || owner === account;
  data.tables.seasonIdentities ??= {};
  const own = (data.tables.seasonIdentities[account] ??= { identity: isOwn ? local : account, earlier: [] });
  if (isOwn && local !== own.identity && !own.earlier.includes(local)) {
    moveProgress(data, local, own.identity);
    own.earlier.push(local);
  }
  return own.identity;
}

export function forgetSeasons({ tables }: BackendData, account: string): void {
  const identity = tables.seasonIdentities?.[account]?.identity ?? account;
  tables.seasonPlayers = tables.seasonPlayers?.filter((player) => player.identity !== identity);
  delete tables.seasonIdentities?.[account];
}
