import { inflateSync } from "fflate";

const END_SIGNATURE = 0x06054b50;
const RECORD_SIGNATURE = 0x02014b50;
const END_LENGTH = 22;
const RECORD_LENGTH = 46;
/** The longest comment that can follow the end record. */
const LONGEST_COMMENT = 65_536;

/** The files of a ZIP archive by name; folders are left out. Throws when the archive can't be read. */
export function readZipEntries(bytes: Uint8Array): Map<string, Uint8Array> {
  const data = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const end = findEndRecord(data);
  const count = data.getUint16(end + 10, true);
  const entries = new Map<string, Uint8Array>();

  let at = data.getUint32(end + 16, true);
  for (let i = 0; i < count; i++) {
    if (at + RECORD_LENGTH > bytes.length || data.getUint32(at, true) !== RECORD_SIGNATURE) break;
    const method = data.getUint16(at + 10, true);
    const size = data.getUint32(at + 20, true);
    const nameLength = data.getUint16(at + 28, true);
    const furtherLength = data.getUint16(at + 30, true) + data.getUint16(at + 32, true);
    const local = data.getUint32(at + 42, true);
    const name = new TextDecoder().decode(
      bytes.subarray(at + RECORD_LENGTH, at + RECORD_LENGTH + nameLength),
    );
    at += RECORD_LENGTH + nameLength + furtherLength;
    if (name.endsWith("/")) continue;

    const start = local + 30 + data.getUint16(local + 26, true) + data.getUint16(local + 28, true);
    const content = bytes.subarray(start, start + size);
    entries.set(name, method === 0 ? content : inflateSync(content));
  }
  return entries;
}

function findEndRecord(data: DataView): number {
  const last = data.byteLength - END_LENGTH;
  for (let at = last; at >= Math.max(0, last - LONGEST_COMMENT); at--) {
    if (data.getUint32(at, true) === END_SIGNATURE) return at;
  }
  throw new Error("Invalid ZIP (no central directory)");
}
