import fc from "../../../tests/random";
import { afterEach, expect, test, vi } from "vitest";
import { base32Decode, base32Encode } from "./base32";
import { sha256Hex } from "./digest";
import { randomText } from "./random";
import { hashSafeSecret, verifySafeSecret } from "./secretDigest";
import { totpCode, verifyTotpWindow } from "./totp";

afterEach(() => {
  vi.useRealTimers();
});

test("base32 gives the texts of RFC 4648 and reads every byte back", () => {
  const examples = {
    f: "MY",
    fo: "MZXQ",
    foo: "MZXW6",
    foob: "MZXW6YQ",
    fooba: "MZXW6YTB",
    foobar: "MZXW6YTBOI",
  };
  for (const [text, code] of Object.entries(examples)) {
    expect(base32Encode(new TextEncoder().encode(text))).toBe(code);
  }
  expect(new TextDecoder().decode(base32Decode("mzxw 6ytb-oi======"))).toBe("foobar");
  fc.assert(
    fc.property(fc.uint8Array(), (bytes) => {
      expect([...base32Decode(base32Encode(bytes))]).toEqual([...bytes]);
    }),
  );
});

test("texts are digested as UTF-8", async () => {
  expect(await sha256Hex("abc")).toBe("ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  expect(await sha256Hex("Gänse")).not.toBe(await sha256Hex("Ganse"));
});

const RFC_SECRET = base32Encode(new TextEncoder().encode("12345678901234567890"));

test.each([
  [59, "287082"],
  [1111111109, "081804"],
  [1111111111, "050471"],
  [1234567890, "005924"],
  [2000000000, "279037"],
])("the code at second %i is the one of RFC 6238", async (second, code) => {
  expect(await totpCode(RFC_SECRET, Math.floor(second / 30))).toBe(code);
});

test("a code holds for its window and no longer", async () => {
  const code = "005924";
  const made = 1234567890;
  const isValidAfter = (steps: number, window?: number) => {
    vi.useFakeTimers({ now: (made + steps * 30) * 1000, toFake: ["Date"] });
    return verifyTotpWindow(RFC_SECRET, code, window);
  };
  expect(await isValidAfter(-3)).toBe(false);
  expect(await isValidAfter(-2)).toBe(true);
  expect(await isValidAfter(2)).toBe(true);
  expect(await isValidAfter(3)).toBe(false);
  expect(await isValidAfter(2, 1)).toBe(false);
  expect(await verifyTotpWindow(RFC_SECRET, "", 2)).toBe(false);
});

test("a secret's digest knows its secret only", async () => {
  const { hash, salt } = await hashSafeSecret("Ä1B2C3D4");
  expect(atob(hash)).toHaveLength(32);
  expect(atob(salt)).toHaveLength(32);
  expect(await verifySafeSecret("Ä1B2C3D4", hash, salt)).toBe(true);
  expect(await verifySafeSecret("Ä1B2C3D5", hash, salt)).toBe(false);
});

test("no character of a drawn text is likelier than another", () => {
  const alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  // Bytes in turn: a plain remainder would give the first four characters once more than the rest.
  let next = 0;
  const draw = vi.spyOn(crypto, "getRandomValues").mockImplementation((array) => {
    (array as unknown as Uint8Array)[0] = next++ % 256;
    return array;
  });
  const text = randomText(alphabet, 252);
  draw.mockRestore();
  for (const character of alphabet) expect(text.split(character).length - 1).toBe(7);
});
