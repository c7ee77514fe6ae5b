import { expect, test } from "vitest";
import { concatBytes } from "#/lib/bytes";
import { derivePasswordKey } from "#/lib/crypto/passwordKey";
import { randomBytes } from "#/lib/crypto/random";
import { inEvenPieces, openPieceCipher } from "./cipher";
import { decryptCloudCopy, encryptCloudCopy } from "./cloudCopy";

test.each([0, 1, 16, 31, 32, 1000, 4096])(
  "%i bytes encrypted in pieces are the bytes of the browser's own AES-GCM",
  async (length) => {
    const [plain, salt, iv] = [randomBytes(length), randomBytes(16), randomBytes(12)];
    const key = await derivePasswordKey("pässword", salt);
    const expected = new Uint8Array(await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, plain));

    const cipher = await openPieceCipher("pässword", salt, iv);
    const tag = cipher.startTag();
    const parts: Uint8Array[] = [];
    async function* given() {
      for (let at = 0; at < length; at += 7) yield plain.subarray(at, at + 7);
    }
    let position = 0;
    for await (const piece of inEvenPieces(given(), 64)) {
      parts.push(await cipher.apply(piece, position));
      tag.add(parts.at(-1)!);
      position += piece.length;
    }
    expect(concatBytes(...parts, tag.finish())).toEqual(expected);
  },
);

test("a cloud copy opens with its password only, and not when a byte has changed", async () => {
  const copy = await encryptCloudCopy("Zoë 🌿", "right");
  expect(await decryptCloudCopy(copy, "right")).toBe("Zoë 🌿");
  expect(await decryptCloudCopy(copy, "wrong")).toBeUndefined();
  copy[70]! ^= 1;
  expect(await decryptCloudCopy(copy, "right")).toBeUndefined();
  expect(await decryptCloudCopy(new Uint8Array(3), "right")).toBeUndefined();
});
