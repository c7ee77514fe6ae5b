import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { SHOP_ACCESSORY_ITEMS } from "#/avatar/shopAccessoryItems";
import { OUTFITS } from "#/avatar/outfits";
import { startLocalBackend } from "../../../tests/localBackend";
import type { ShopItem } from "./shopItems";

let backend: Awaited<ReturnType<typeof startLocalBackend>>;
let createShop: typeof import("./shop").createShop;
let session: typeof import("#/account/session");
let bridge: ReturnType<typeof import("#/bridge/mobileApi").createMobileApi>;
const service = globalThis.fetch;
/** Stands between the shop and the service. */
let onTheWay: (path: string, ask: () => Promise<Response>) => Promise<Response>;
let asked: string[];

const ACHIEVEMENTS = ["streak_100", "entries_100", "entries_10", "first_entry"];
const RICH = 85;

beforeAll(async () => {
  backend = await startLocalBackend();
  vi.stubGlobal("fetch", (url: string, options: RequestInit) => {
    const { pathname } = new URL(url);
    asked.push(pathname);
    return onTheWay(pathname, () => service(url, options));
  });
  ({ createShop } = await import("./shop"));
  session = await import("#/account/session");
  bridge = (await import("#/bridge/mobileApi")).createMobileApi();
  window.api = bridge;
  for (const name of ["info", "error", "warn"] as const) vi.spyOn(console, name).mockReturnValue();
});
afterAll(() => backend.stop());

let people = 0;
beforeEach(async () => {
  // Nothing that is bought here has its cheaper day.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2026, 11, 24, 12) });
  asked = [];
  onTheWay = (_path, ask) => ask();
  localStorage.clear();
  const username = `ada_${++people}`;
  const account = { username, email: `${username}@example.org`, password: "gänseblümchen 7" };
  const answer = await bridge.userAccount!.register(account);
  if (!answer.success) throw new Error(answer.error);
  session.storeUserSession({ ...answer.session, user: answer.user });
  await post("/achievements/unlock-batch", { achievementIds: ACHIEVEMENTS });
  expect(
    await post("/shop/claim-rewards-batch", { rewardType: "achievement", rewardIds: ACHIEVEMENTS }),
  ).toMatchObject({ newBalance: RICH });
});
afterEach(() => {
  vi.useRealTimers();
});

async function post(path: string, body: unknown): Promise<Record<string, unknown>> {
  const answer = await service(backend.address + path, {
    method: "POST",
    headers: {
      "Content-Type": "application/json",
      Authorization: `Bearer ${session.readUserSession()?.token}`,
    },
    body: JSON.stringify(body),
  });
  return (await answer.json()) as Record<string, unknown>;
}

const nothingYet = () => false;
async function openShop(hasAchievement: (id: string) => boolean = nothingYet) {
  const shop = createShop();
  await shop.loadShop(hasAchievement);
  const find = (id: string): ShopItem => shop.store.get().items.find(({ itemId }) => itemId === id)!;
  return {
    ...shop,
    find,
    state: shop.store.get,
    buy: (item: ShopItem) => shop.purchaseShopItem(item, hasAchievement),
  };
}
const purchases = () => asked.filter((path) => path === "/shop/purchase").length;

test("the shop sells everything that the avatar keeps for it", async () => {
  const { items } = (await openShop()).state();
  const kept = [
    ...OUTFITS.filter(({ shopOnly }) => shopOnly).map(({ value }) => `outfit ${value}`),
    ...SHOP_ACCESSORY_ITEMS.map(({ key }) => `accessory ${key}`),
  ];
  expect(kept).toHaveLength(40);
  expect(items.map(({ itemType, itemId }) => `${itemType} ${itemId}`).sort()).toEqual(kept.sort());
  expect(items.every(({ name, price }) => name && price > 0)).toBe(true);
});

test("a double click buys once, and so do two devices at once", async () => {
  const shop = await openShop();
  const scarf = shop.find("redScarf");
  shop.select("redScarf");
  expect(await Promise.all([shop.buy(scarf), shop.buy(scarf)])).toEqual([true, false]);
  expect(purchases()).toBe(1);
  expect(shop.state()).toMatchObject({
    balance: RICH - 15,
    selected: undefined,
    message: { type: "success", text: "purchaseSuccess" },
  });
  expect((await bridge.avatar.getUnlockedItems()).items).toMatchObject([{ item_id: "redScarf" }]);
  expect(await shop.buy(scarf)).toBe(false);

  const answers = await Promise.all([1, 2].map(() => post("/shop/purchase", { itemId: "daisyCap" })));
  expect(answers).toEqual([
    { success: true, newBalance: RICH - 45 },
    { success: false, error: "already_purchased" },
  ]);
  // This device hears of it when it wants the same thing.
  expect(await shop.buy(shop.find("daisyCap"))).toBe(false);
  expect(shop.state()).toMatchObject({ balance: RICH - 45, message: { type: "error", text: "owned" } });
  expect(shop.state().owned).toEqual(["redScarf", "daisyCap"]);
});

test("a purchase whose answer got lost is a purchase; one that never arrived isn't", async () => {
  const shop = await openShop();
  const lost = () => Promise.reject(new TypeError("Failed to fetch"));
  onTheWay = async (path, ask) => {
    const answer = await ask();
    return path === "/shop/purchase" ? lost() : answer;
  };
  expect(await shop.buy(shop.find("redScarf"))).toBe(true);
  expect(shop.state()).toMatchObject({ balance: RICH - 15, owned: ["redScarf"], buying: undefined });

  for (const instead of [lost, async () => new Response("<html>Hotel WLAN</html>")]) {
    onTheWay = (path, ask) => (path === "/shop/purchase" ? instead() : ask());
    expect(await shop.buy(shop.find("daisyCap"))).toBe(false);
    expect(shop.state()).toMatchObject({ balance: RICH - 15, message: { text: "purchaseError" } });
  }
  onTheWay = lost;
  expect(await shop.buy(shop.find("daisyCap"))).toBe(false);
  expect(shop.state()).toMatchObject({ owned: ["redScarf"], buying: undefined });
});

test("nobody pays another price than the one that was shown", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2027, 0, 1, 23, 50) });
  const shop = await openShop();
  const deal = shop.state().items.find(({ dealPrice }) => (dealPrice ?? RICH) < RICH)!;
  const usual = shop.find("redScarf");
  vi.setSystemTime(new Date(2027, 0, 2, 0, 10));
  shop.select(deal.itemId);
  expect(await shop.buy(deal)).toBe(false);
  expect(purchases()).toBe(0);
  expect(shop.state()).toMatchObject({ selected: deal.itemId, message: { text: "priceChanged" } });
  expect(shop.find(deal.itemId).dealPrice).toBeUndefined();

  // Nor does a clock that is a day behind make an old price of a deal's.
  const behind = await openShop();
  const lastDeal = behind.state().items.find(({ dealPrice }) => (dealPrice ?? RICH) < RICH)!;
  vi.setSystemTime(new Date(2027, 0, 3, 0, 10));
  behind.store.set({ dealsRotateAt: Date.now() + 1 });
  expect(await behind.buy(lastDeal)).toBe(false);
  expect(purchases()).toBe(0);

  // What costs the same as before is bought at once.
  const later = await openShop();
  vi.setSystemTime(new Date(2027, 0, 4, 0, 10));
  expect(await later.buy(usual)).toBe(true);
});

test("too few Quillets ask nobody; a deal of 0 costs nothing, and a spoilt thing no sale", async () => {
  const shop = await openShop();
  expect(await shop.buy({ ...shop.find("redScarf"), dealPrice: null, price: RICH + 1 })).toBe(false);
  expect(purchases()).toBe(0);
  expect(shop.state().message?.text).toBe("insufficientFunds");
  onTheWay = async (path, ask) => {
    if (path === "/shop/purchase") return Response.json({ success: true, newBalance: 0 });
    const catalogue = (await (await ask()).json()) as { items: ShopItem[] };
    const scarf = catalogue.items.find(({ itemId }) => itemId === "redScarf");
    const spoilt = [null, { ...scarf, price: null }, { ...scarf, name: {} }];
    const items = [...spoilt, { ...scarf, dealPrice: 0, price: RICH + 1 }];
    return Response.json(Object.assign(catalogue, { items }));
  };
  await shop.loadShop(nothingYet);
  expect(await shop.buy(shop.find("redScarf"))).toBe(true);
  expect(shop.state().balance).toBe(0);
});

test("owned is what was bought, unlocked here under the same type, or earned", async () => {
  await post("/shop/purchase", { itemId: "redScarf" });
  await bridge.avatar.grantItems(
    [
      ["accessory", "redScarf"],
      ["accessory", "heart-hoodie"],
      ["accessory", "owlPet"],
    ].map(([item_type, item_id]) => ({ item_type: item_type!, item_id: item_id!, reason: "account_sync" })),
  );
  const shop = await openShop((id) => id === "sudoku_legend");
  expect(shop.state().owned).toEqual(["redScarf", "owlPet", "sudokuLegendSunglasses", "sudokuLegendBeanie"]);
});

test("a failed reading keeps what was there, and an ended session asks to sign in", async () => {
  const shop = await openShop();
  onTheWay = async () => new Response("{}", { status: 503 });
  await shop.loadShop(nothingYet);
  expect(shop.state()).toMatchObject({ error: "errorLoading", isLoading: false, balance: RICH });
  onTheWay = (_path, ask) => ask();
  await shop.loadShop(nothingYet);
  expect(shop.state().error).toBeUndefined();

  const token = session.readUserSession()!.token;
  await post("/account/logout", { token });
  expect(await shop.buy(shop.find("redScarf"))).toBe(false);
  expect(shop.state()).toMatchObject({ error: "loginRequired", balance: RICH, owned: [] });
  asked = [];
  await shop.loadShop(nothingYet);
  expect([shop.state().error, asked]).toEqual(["loginRequired", []]);
});

test("a catalogue that was read before a purchase doesn't take it back", async () => {
  const shop = await openShop();
  let arrive = () => {};
  const late = new Promise<void>((resolve) => (arrive = resolve));
  let isFirst = true;
  onTheWay = async (path, ask) => {
    const answer = await ask();
    if (path === "/shop/items" && isFirst) {
      isFirst = false;
      await late;
    }
    return answer;
  };
  const scarf = shop.find("redScarf");
  const loading = shop.loadShop(nothingYet);
  await vi.waitFor(() => expect(isFirst).toBe(false));
  expect(await shop.buy(scarf)).toBe(true);
  arrive();
  await loading;
  expect(shop.state()).toMatchObject({ balance: RICH - 15, owned: ["redScarf"], isLoading: false });
});
