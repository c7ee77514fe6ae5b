import { accountOf } from "./accounts";
import type { Route } from "./route";

/** What the pages want to know when a signed-in journal opens, in one answer. */
export const ACCOUNT_INIT_ROUTES: Record<string, Route> = {
  "POST /account/init": ({ body, data }) => {
    const { id } = accountOf(data, body.token);
    return {
      body: {
        success: true,
        notifications: [],
        featureFlags: { shopEnabled: true, questsEnabled: true },
        wishlistRewards: 0,
        quilletsBalance: data.tables.purses?.[id]?.quillets ?? 0,
      },
    };
  },
};
