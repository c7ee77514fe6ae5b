/*
 * Redeems each avatar code found in the README through the route itself, with an in-memory stub
 * for the data, and checks what it brings.
 */
import { readFile } from "node:fs/promises";
import { expect, test } from "vitest";
import { ACCESSORY_IDS } from "../src/avatar/accessories";
import { OUTFITS } from "../src/avatar/outfits";
import { AVATAR_CODE_ROUTES } from "./avatarCodes";
import type { Route } from "./route";

test("every code that the README names brings a thing of its own, on any device", async () => {
  const readme = await readFile(new URL("../README.md", import.meta.url), "utf8");
  const codes = readme.match(/AVATAR(-[A-Z]{4}){2}/g) ?? [];
  const redeem = AVATAR_CODE_ROUTES["POST /redeem-avatar-code"] as Route;
  const data = { tables: {}, save: async () => undefined };
  const brought = new Set<unknown>();
  for (const code of codes) {
    for (const device of ["phone", "desk"]) {
      // Sent in small letters, so the route has to accept those too.
      const request = { body: { code: code.toLowerCase() }, headers: { "x-hardware-hash": device }, data };
      const { body } = await redeem(request as unknown as Parameters<Route>[0]);
      const known = body.item_type === "outfit" ? OUTFITS.map(({ value }) => value) : ACCESSORY_IDS;
      expect(known).toContain(body.item_id);
      brought.add(body.item_id);
    }
  }
  // Without this, a README with no codes would pass unnoticed.
  expect(codes.length).toBeGreaterThan(0);
  // Equal only if both devices get the same item and no two codes share one.
  expect(brought.size).toBe(codes.length);
});
