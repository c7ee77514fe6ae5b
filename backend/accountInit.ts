import { accountOf } from "./accounts";
import { flagsFor, noticesFor } from "./notices";
import type { Route } from "./route";
import { rewardsFor, wisherOf } from "./wishes";

/** What the pages want to know when a signed-in journal opens, in one answer. */
export const ACCOUNT_INIT_ROUTES: Record<string, Route> = {
  "POST /account/init": ({ body, data }) => {
    const { id } = accountOf(data, body.token);
    const version = typeof body.version === "string" ? body.version : "";
    return {
      body: {
        success: true,
        notifications: noticesFor(data, version),
        // Pages that don't say which version they are ask for their flags themselves.
        ...(version ? { featureFlags: flagsFor(data, version) } : {}),
        wishlistRewards: rewardsFor(data, { ...wisherOf((name) => body[name]), user_account_id: id }).length,
        quilletsBalance: data.tables.purses?.[id]?.quillets ?? 0,
      },
    };
  },
};
