import type { Route } from "./route";
import { seasonAt } from "./seasonCalendar";
import { currentIdentity, placesOf } from "./seasonPlayers";

/** The running season's ranking. It names only those who stand on the public board. */
const board: Route = ({ data, query }) => {
  const season = seasonAt();
  const asker = query.get("user_id") ?? "";
  const own = asker && currentIdentity(data, asker);
  const rows = placesOf(data, season.id).map(({ player, place }, i) => ({
    rank: i + 1,
    // Whoever knows an identity can act in its name: nobody is told another's.
    user_id: player.identity === own ? asker : "",
    username: place?.opt_in ? place.username : "",
    ...(place?.opt_in ? { country: place.country } : {}),
    xp: player.xp,
  }));
  const me = rows.find(({ user_id }) => user_id !== "");
  const limit = Math.min(Math.max(0, Number(query.get("limit")) || 100), 500);
  return {
    body: {
      success: true,
      season,
      entries: rows.slice(0, limit),
      me: me ? { rank: me.rank, xp: me.xp } : null,
    },
  };
};

export const SEASON_BOARD_ROUTES: Record<string, Route> = { "GET /seasons/leaderboard": board };
