import { SHOP_ACCESSORY_ITEMS } from "../src/avatar/shopAccessoryItems";
import { OUTFITS } from "../src/avatar/outfits";
import { addDays, calendarDaysBetween, startOfDay } from "../src/lib/dates";
import { accountOf } from "./accounts";
import { purseOf, withPurse } from "./purse";
import { type Route, textField } from "./route";

/** What the shop sells, in the order in which it shows it. A cheap thing is in reach after an evening or two. */
const PRICES = {
  "cozy-sweater": 120,
  redScarf: 15,
  hamsterPet: 90,
  heartGlasses: 40,
  "sunset-hoodie": 100,
  duckPet: 80,
  strawHat: 35,
  "forest-hoodie": 100,
  butterflyPet: 60,
  daisyCap: 30,
  bunnyPet: 90,
  "striped-pullover": 80,
  roundGoldGlasses: 45,
  owlPet: 110,
  sunsetBeanie: 40,
  "heart-hoodie": 130,
  catPet: 120,
  silverChain: 50,
  hedgehogPet: 90,
  mintSnapback: 35,
  "ocean-hoodie": 130,
  turtlePet: 80,
  starShades: 55,
  bucketHat: 35,
  "midnight-hoodie": 150,
  penguinPet: 110,
  pixelShades: 60,
  crimsonSnapback: 35,
  "sakura-cardigan": 180,
  koalaPet: 140,
  cyberVisor: 90,
  wizardHat: 120,
  redPandaPet: 160,
  rainbowShades: 80,
  axolotlPet: 180,
  "lava-hoodie": 200,
  cityLightsBackground: 220,
  phoenixHood: 250,
  auroraBackground: 280,
  goldenCrown: 400,
};
type ItemId = keyof typeof PRICES;

const FEATURED: readonly ItemId[] = [
  "cozy-sweater",
  "redScarf",
  "hamsterPet",
  "owlPet",
  "sakura-cardigan",
  "auroraBackground",
];

const OUTFIT_NAMES = new Map<string, string>(OUTFITS.map(({ value, name }) => [value, name]));
const ACCESSORY_NAMES = new Map<string, string>(SHOP_ACCESSORY_ITEMS.map(({ key, en }) => [key, en]));

/** Four things are cheaper each day; within ten days everything has had its turn. */
const DEAL_EVERY_DAYS = 10;

function dealPctOf(position: number, now: Date): number | undefined {
  const day = calendarDaysBetween(new Date(2026, 0, 1), now);
  const turn = day - position;
  if (turn % DEAL_EVERY_DAYS !== 0) return undefined;
  return [20, 30, 40][Math.abs(turn / DEAL_EVERY_DAYS) % 3];
}

const itemsAt = (now: Date) =>
  Object.entries(PRICES).map(([itemId, price], position) => {
    const dealPct = dealPctOf(position, now);
    return {
      id: itemId,
      itemId,
      itemType: OUTFIT_NAMES.has(itemId) ? "outfit" : "accessory",
      name: OUTFIT_NAMES.get(itemId) ?? ACCESSORY_NAMES.get(itemId),
      price,
      ...(dealPct && { dealPct, dealPrice: Math.round((price * (100 - dealPct)) / 100) }),
      isFeatured: FEATURED.includes(itemId as ItemId),
    };
  });

export const SHOP_ROUTES: Record<string, Route> = {
  "GET /shop/items": ({ data, token }) => {
    const { quillets, purchases = [] } = purseOf(data, accountOf(data, token).id);
    const now = new Date();
    return {
      body: {
        success: true,
        balance: quillets,
        items: itemsAt(now).map((item) => ({ ...item, isPurchased: purchases.includes(item.itemId) })),
        dealsRotateAt: startOfDay(addDays(now, 1)).getTime(),
        purchases,
      },
    };
  },

  "POST /shop/purchase": withPurse((purse, { body }) => {
    const itemId = textField(body, "itemId");
    const item = itemsAt(new Date()).find((one) => one.itemId === itemId);
    const refuse = (error: string) => ({ success: false, error });
    if (!item) return refuse("item_not_found");
    const { purchases = [] } = purse;
    if (purchases.includes(itemId)) return refuse("already_purchased");
    const price = item.dealPrice ?? item.price;
    if (purse.quillets < price) return refuse("insufficient_funds");
    purse.quillets -= price;
    purse.purchases = [...purchases, itemId];
    return { success: true, newBalance: purse.quillets };
  }),
};
