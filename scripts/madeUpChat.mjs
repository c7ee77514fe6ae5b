/** Writes an exported chat, as a phone makes it, to the disk: a text and its pictures in one archive. */
import { randomBytes } from "node:crypto";
import { closeSync, openSync, writeSync } from "node:fs";
import { Zip, ZipDeflate, ZipPassThrough, zlibSync } from "fflate";

const NAMES = ["Lena", "Mia"];
const LINES = ["First snow on the way home!", "Soup tonight?", "The train was late, good.", "Look at this:"];

/**
 * One PNG chunk: four bytes of length, the type, the data and a checksum. The length counts the
 * data alone, while the checksum covers type and data, hence the cut of four bytes at both ends.
 */
function chunk(type, data) {
  const bytes = Buffer.concat([Buffer.alloc(4), Buffer.from(type), data, Buffer.alloc(4)]);
  bytes.writeUInt32BE(data.length, 0);
  // Signed, because the bit operations in crc32 can give a negative number, which writeUInt32BE
  // would refuse.
  bytes.writeInt32BE(crc32(bytes.subarray(4, -4)), bytes.length - 4);
  return bytes;
}

/**
 * The CRC-32 that PNG asks for, bit by bit: it starts with all bits set and inverts them at the
 * end.
 */
function crc32(bytes) {
  let crc = -1;
  for (const byte of bytes) {
    crc ^= byte;
    for (let bit = 0; bit < 8; bit++) crc = (crc >>> 1) ^ (crc & 1 ? 0xedb88320 : 0);
  }
  return ~crc;
}

/** A small picture of one colour. What follows its end belongs to the file, and no viewer minds. */
function picture(i, size) {
  const side = 64;
  const colour = [(i * 47) % 200, 90 + ((i * 31) % 120), 120 + ((i * 17) % 120)];
  // Width and height of 64, eight bits a channel, colour type 2 for RGB, and the defaults for the
  // rest.
  const header = Buffer.from([0, 0, 0, side, 0, 0, 0, side, 8, 2, 0, 0, 0]);
  // Each row begins with a filter byte of 0, then come 64 pixels of three bytes: 193 bytes a row.
  const pixels = Buffer.concat(
    Array.from({ length: side }, () => Buffer.from([0, ...Array(side).fill(colour).flat()])),
  );
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const png = [
    signature,
    chunk("IHDR", header),
    chunk("IDAT", zlibSync(pixels)),
    chunk("IEND", Buffer.alloc(0)),
  ];
  const small = Buffer.concat(png);
  return size > small.length ? Buffer.concat([small, randomBytes(size - small.length)]) : small;
}

export function writeMadeUpChat(path, { pictures, messages, pictureBytes = 0 }) {
  const file = openSync(path, "w");
  const zip = new Zip((error, data) => {
    if (error) throw error;
    writeSync(file, data);
  });
  const start = Date.UTC(2019, 0, 1);
  const pad = (number) => String(number).padStart(2, "0");
  const lines = Array.from({ length: messages }, (_, i) => {
    const time = new Date(start + i * 1_800_000);
    const date = [time.getUTCDate(), time.getUTCMonth() + 1, time.getUTCFullYear() % 100].map(pad).join(".");
    // Spreads the pictures over the messages: 60 messages and 14 pictures give every = 4, so
    // messages 0, 4, up to 52 name IMG-0 to IMG-13, and message 56 is plain text again. With more
    // pictures than messages, the later ones are in the archive but in no line.
    const every = Math.max(1, Math.floor(messages / pictures));
    const hasPicture = i % every === 0 && i / every < pictures;
    const text = hasPicture ? `IMG-${i / every}.png (file attached)` : LINES[i % LINES.length];
    // Messages are half an hour apart, and Lena writes every third one. Message 1 of 60 ends in
    // "00:30 - Mia: Soup tonight?".
    return `${date}, ${pad(time.getUTCHours())}:${pad(time.getUTCMinutes())} - ${NAMES[i % 3 === 0 ? 0 : 1]}: ${text}`;
  });
  const text = new ZipDeflate("_chat.txt");
  zip.add(text);
  text.push(Buffer.from(lines.join("\n")), true);
  for (let i = 0; i < pictures; i++) {
    // Stored without compression: the pixels are deflated already and random bytes do not shrink,
    // so pictureBytes also decides how large the archive becomes.
    const entry = new ZipPassThrough(`IMG-${i}.png`);
    zip.add(entry);
    entry.push(picture(i, pictureBytes), true);
  }
  // Both kinds of entry work synchronously, so everything has been written when this returns and
  // the file can be closed.
  zip.end();
  closeSync(file);
}
