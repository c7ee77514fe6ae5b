import { accountOf } from "./accounts";
import type { BackendData } from "./data";
import type { Route, RouteRequest } from "./route";

/** What an account has unlocked, been paid, and has left to spend. */
export interface Purse {
  achievements: string[];
  paid: string[];
  quillets: number;
  /** By the reward for writing: the day on which it was paid last. */
  written?: Record<string, string>;
  /** What it has bought in the shop. */
  purchases?: string[];
}

declare module "./data" {
  interface BackendTables {
    /** By the account's id. */
    purses?: Record<string, Purse>;
  }
}

/** The account's purse, to look into and to change. Only what is saved afterwards is kept. */
export function purseOf({ tables }: BackendData, accountId: string): Purse {
  tables.purses ??= {};
  return (tables.purses[accountId] ??= { achievements: [], paid: [], quillets: 0 });
}

/**
 * Hands a route the purse of the signed-in account. What it answers is true once it is on the disk. The route
 * itself waits for nothing, so of two requests at once the second finds what the first has done.
 */
export const withPurse =
  (route: (purse: Purse, request: RouteRequest) => Record<string, unknown>): Route =>
  async (request) => {
    const { data, token } = request;
    const body = route(purseOf(data, accountOf(data, token).id), request);
    await data.save();
    return { body };
  };
