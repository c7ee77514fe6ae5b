/*
 * Ties a signed-in account to its entry on the board, reports on the tie and undoes it. An entry
 * carries two marks, an account's id and a device's hash: link either puts the id on an entry that
 * has only the device's hash, or makes a new entry with both. The routes that change something
 * find the account by its token, alter the leaderboard table in memory and then save it.
 */
import { randomUUID } from "node:crypto";
import { accountOf } from "./accounts";
import type { BackendData } from "./data";
import { BOARD_NAME, bookPoints, COUNTRY, freeName, isNameTaken, type RankedEntry } from "./leaderboard";
import { RefusedRequest, type Route, type RouteRequest, SUCCESS, textField } from "./route";

/** The entry that an account has on the board, and how one gets there. */

const entryOf = ({ tables }: BackendData, account: string) =>
  tables.leaderboard?.find(({ account_id }) => account_id === account);

/**
 * The device has to be there: without that test, a request with no device header would match an
 * entry that has no device_hash, as undefined equals undefined.
 */
const isUnclaimed = (entry: RankedEntry, device: string | undefined) =>
  entry.account_id === undefined && device !== undefined && entry.device_hash === device;

/** The signed-in account's entry; without one there is nothing to change. */
function ownEntry({ data, token }: RouteRequest): RankedEntry {
  const entry = entryOf(data, accountOf(data, token).id);
  if (!entry) throw new RefusedRequest(404, "Not registered");
  return entry;
}

const suggestions = (data: BackendData, like: string) => {
  // Only letters, digits, "_", ".", "-" and spaces stay, so "Ann!?" gives "Ann"; if nothing stays,
  // freeName gets undefined instead of an empty stem.
  const stem = like.replace(/[^\p{L}\p{N}_. -]/gu, "").trim() || undefined;
  return [...new Set([freeName(data, stem), freeName(data, stem), freeName(data, stem)])];
};

const status: Route = ({ data, token, headers }) => {
  const { id } = accountOf(data, token);
  const linked = entryOf(data, id);
  // Looked for by device alone, so an account that is linked already can still be shown another
  // entry. Its id goes along because link wants it back as claim_existing_id.
  const unlinked = data.tables.leaderboard?.find((entry) => isUnclaimed(entry, headers["x-device-hash"]));
  const shown = ({ username, xp, achievement_points, country }: RankedEntry) => ({
    username,
    xp,
    achievement_points,
    country,
  });
  return {
    body: {
      success: true,
      show_in_leaderboard: linked?.opt_in ?? false,
      linked_leaderboard: linked ? shown(linked) : null,
      unlinked_leaderboard: unlinked ? { id: unlinked.id, ...shown(unlinked) } : null,
    },
  };
};

const link: Route = async ({ body, data, token, headers }) => {
  const { id } = accountOf(data, token);
  const device = headers["x-device-hash"];
  if (!device) throw new RefusedRequest(400, "Invalid device");
  if (entryOf(data, id)) throw new RefusedRequest(409, "This account is already linked");
  if (body.claim_existing_id !== undefined) {
    const claimed = data.tables.leaderboard?.find((entry) => entry.id === body.claim_existing_id);
    // Knowing an entry's id isn't enough, the device must match too. Both failures get the same
    // answer.
    if (!claimed || !isUnclaimed(claimed, device)) throw new RefusedRequest(404, "Not registered");
    claimed.account_id = id;
    bookPoints(claimed, body);
  } else {
    const username = textField(body, "leaderboard_username", BOARD_NAME).trim();
    // Nothing waits between this look and the new entry below, so two requests at once can't both
    // get the name. The refusal is returned, not thrown, to carry the suggestions.
    if (isNameTaken(data, username)) {
      const taken = { error: "username_taken", taken_username: username };
      return {
        status: 409,
        body: { success: false, ...taken, suggestions: suggestions(data, username) },
      };
    }
    const made = { id: randomUUID(), username, country: textField(body, "country", COUNTRY) };
    const entry = {
      ...made,
      device_hash: device,
      account_id: id,
      opt_in: true,
      xp: 0,
      achievement_points: 0,
    };
    bookPoints(entry, body);
    data.tables.leaderboard = [...(data.tables.leaderboard ?? []), entry];
  }
  await data.save();
  return SUCCESS;
};

const unlink: Route = async (request) => {
  const entry = ownEntry(request);
  const { tables, save } = request.data;
  // The device_hash stays on a kept entry, so the same device can claim it again through link.
  if (request.body.keep_leaderboard_entry === true) delete entry.account_id;
  else tables.leaderboard = tables.leaderboard?.filter((other) => other !== entry);
  await save();
  return SUCCESS;
};

export const ACCOUNT_BOARD_ROUTES: Record<string, Route> = {
  "GET /account/leaderboard-status": status,
  "GET /account/check-leaderboard-username/:name": ({ data, params: { name = "" } }) => {
    const available = BOARD_NAME.test(name) && !isNameTaken(data, name);
    return { body: { success: true, available, suggestions: available ? [] : suggestions(data, name) } };
  },
  "POST /account/link-leaderboard": link,
  "DELETE /account/unlink-leaderboard": unlink,
  "PUT /account/leaderboard-settings": async (request) => {
    // Anything but a literal true, a missing field included, takes the entry off the board's
    // opt-in.
    ownEntry(request).opt_in = request.body.show_in_leaderboard === true;
    await request.data.save();
    return SUCCESS;
  },
};
