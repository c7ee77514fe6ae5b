import { beforeEach, expect, test } from "vitest";
import type { BackendData } from "./data";
import { findRoute, ROUTES } from "./routes";

let data: BackendData;
beforeEach(() => {
  data = { tables: {}, save: async () => undefined };
});

async function ask(method: string, address: string, body: Record<string, unknown> = {}) {
  const { pathname, searchParams: query } = new URL(address, "http://localhost");
  const { route, params } = findRoute(ROUTES, method, pathname)!;
  return (await route({ params, query, headers: {}, token: undefined, body, data })).body;
}
const list = async (device = "") => {
  const { wishes, userVotes } = await ask("GET", `/wishes?status=all&device_hash=${device}`);
  return { wishes: wishes as Record<string, unknown>[], userVotes };
};
const moon = { title: "A moon calendar", username: "Ada", device_hash: "device-a", email: "ada@example.org" };

test("a device has one vote on a wish, turns it round and takes it back", async () => {
  await ask("POST", "/wishes", moon);
  const [{ id } = {}] = (await list()).wishes;
  const vote = (device_hash: string, vote: number) =>
    ask("POST", `/wishes/${id as string}/vote`, { device_hash, vote });
  expect(await vote("device-b", 1)).toMatchObject({ action: "added", newVote: 1 });
  await vote("device-c", 1);
  expect(await vote("device-b", -1)).toMatchObject({ action: "changed", newVote: -1 });
  expect(await list("device-b")).toMatchObject({
    wishes: [{ upvotes: 1, downvotes: 1 }],
    userVotes: { [id as string]: -1 },
  });
  expect(await vote("device-b", -1)).toEqual({ success: true, action: "removed" });
  expect(await list("device-b")).toMatchObject({ wishes: [{ upvotes: 1, downvotes: 0 }], userVotes: {} });
});

test("a wish sent twice is one wish, and the list names no device and no address", async () => {
  await ask("POST", "/wishes", moon);
  await ask("POST", "/wishes", moon);
  await ask("POST", "/wishes", { ...moon, device_hash: "device-b" });
  const { wishes } = await list();
  expect(wishes).toHaveLength(2);
  expect(JSON.stringify(wishes)).not.toMatch(/device-|example/);
});

test("a reward is given once, to its wisher, and again only for an answer that got lost", async () => {
  await ask("POST", "/wishes", moon);
  const wish = data.tables.wishes![0]!;
  const claim = (device_hash: string, claim_key: string) =>
    ask("POST", `/wishes/${wish.id}/claim-reward`, { device_hash, claim_key });
  await expect(claim("device-a", "1")).rejects.toThrow("Not allowed");
  wish.status = "implemented";
  wish.reward = { xp: 50, avatar: { item_type: "outfit", item_id: "moon" } };

  expect(await ask("GET", "/wishes/my-rewards?device_hash=device-b")).toMatchObject({ rewards: [] });
  expect(await ask("GET", "/wishes/my-rewards?device_hash=device-a")).toMatchObject({
    rewards: [{ id: wish.id, reward_type: "both", xp_reward: 50 }],
  });
  await expect(claim("device-b", "1")).rejects.toThrow("Not allowed");
  const gift = await claim("device-a", "1");
  expect(gift).toMatchObject({ xp_reward: 50, avatar_type: "outfit", avatar_id: "moon" });
  expect(data.tables.avatarCodes).toEqual({
    [gift.avatar_code as string]: { item_type: "outfit", item_id: "moon" },
  });
  expect(await claim("device-a", "1")).toEqual(gift);
  await expect(claim("device-a", "2")).rejects.toThrow("Already claimed");
  expect(await ask("GET", "/wishes/my-rewards?device_hash=device-a")).toMatchObject({ rewards: [] });
});
