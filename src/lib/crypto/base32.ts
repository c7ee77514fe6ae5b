const ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567";

/** RFC 4648 without the trailing "=". */
export function base32Encode(bytes: Uint8Array): string {
  let text = "";
  let held = 0;
  let heldBits = 0;
  for (const byte of bytes) {
    held = (held << 8) | byte;
    heldBits += 8;
    while (heldBits >= 5) {
      heldBits -= 5;
      text += ALPHABET[(held >> heldBits) & 31];
    }
    held &= 31;
  }
  return heldBits > 0 ? text + ALPHABET[(held << (5 - heldBits)) & 31] : text;
}

/** Takes a secret as people type it: small letters, blanks and hyphens don't matter. */
export function base32Decode(text: string): Uint8Array<ArrayBuffer> {
  const bytes: number[] = [];
  let held = 0;
  let heldBits = 0;
  for (const character of text.toUpperCase()) {
    const value = ALPHABET.indexOf(character);
    if (value < 0) continue;
    held = ((held << 5) | value) & 0xfff;
    heldBits += 5;
    if (heldBits < 8) continue;
    heldBits -= 8;
    bytes.push((held >> heldBits) & 255);
  }
  return Uint8Array.from(bytes);
}
