export const randomBytes = (length: number): Uint8Array<ArrayBuffer> =>
  crypto.getRandomValues(new Uint8Array(length));

/** Characters drawn evenly from an alphabet of up to 256. */
export function randomText(alphabet: string, length: number): string {
  // Bytes above the last whole multiple would make the first characters likelier: they are drawn again.
  const limit = 256 - (256 % alphabet.length);
  let text = "";
  while (text.length < length) {
    const [byte = limit] = randomBytes(1);
    if (byte < limit) text += alphabet[byte % alphabet.length];
  }
  return text;
}
