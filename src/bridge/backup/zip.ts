const END_SIGNATURE = 0x06054b50;
const RECORD_SIGNATURE = 0x02014b50;
const END_LENGTH = 22;
const RECORD_LENGTH = 46;
const LOCAL_LENGTH = 30;
/** The longest comment that can follow the end record. */
const LONGEST_COMMENT = 65_536;

interface ZipRecord {
  name: string;
  isStored: boolean;
  /** As it lies in the archive. */
  packedSize: number;
  size: number;
  /** Where the file begins, with a header of its own. */
  at: number;
}

/** A file of an archive that stays where it is: only what is asked for is read. */
export interface ZipFile {
  name: string;
  size: number;
  read(): Promise<Blob>;
}

/** The files of a ZIP archive; folders are left out. Rejects when the archive can't be read. */
export async function listZipFiles(archive: Blob): Promise<ZipFile[]> {
  const read = async (from: number, to: number) =>
    new Uint8Array(await archive.slice(from, to).arrayBuffer());
  const tail = await read(Math.max(0, archive.size - END_LENGTH - LONGEST_COMMENT), archive.size);
  const { count, directoryAt, directoryLength } = findEndRecord(viewOf(tail));
  const records = readRecords(await read(directoryAt, directoryAt + directoryLength), count);
  return records.map(({ name, isStored, packedSize, size, at }) => ({
    name,
    size,
    read: async () => {
      const start = at + headerLength(viewOf(await read(at, at + LOCAL_LENGTH)), 0);
      const packed = archive.slice(start, start + packedSize);
      return isStored ? packed : unpack(packed, size);
    },
  }));
}

const viewOf = (bytes: Uint8Array) => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);

const headerLength = (data: DataView, at: number) =>
  LOCAL_LENGTH + data.getUint16(at + 26, true) + data.getUint16(at + 28, true);

function findEndRecord(data: DataView) {
  const last = data.byteLength - END_LENGTH;
  for (let at = last; at >= Math.max(0, last - LONGEST_COMMENT); at--) {
    if (data.getUint32(at, true) !== END_SIGNATURE) continue;
    return {
      count: data.getUint16(at + 10, true),
      directoryLength: data.getUint32(at + 12, true),
      directoryAt: data.getUint32(at + 16, true),
    };
  }
  throw new Error("Invalid ZIP (no central directory)");
}

function readRecords(directory: Uint8Array, count: number): ZipRecord[] {
  const data = viewOf(directory);
  const records: ZipRecord[] = [];
  for (let i = 0, at = 0; i < count; i++) {
    if (at + RECORD_LENGTH > directory.length || data.getUint32(at, true) !== RECORD_SIGNATURE) break;
    const nameLength = data.getUint16(at + 28, true);
    const name = new TextDecoder().decode(
      directory.subarray(at + RECORD_LENGTH, at + RECORD_LENGTH + nameLength),
    );
    if (!name.endsWith("/")) {
      records.push({
        name,
        isStored: data.getUint16(at + 10, true) === 0,
        packedSize: data.getUint32(at + 20, true),
        size: data.getUint32(at + 24, true),
        at: data.getUint32(at + 42, true),
      });
    }
    at += RECORD_LENGTH + nameLength + data.getUint16(at + 30, true) + data.getUint16(at + 32, true);
  }
  return records;
}

/** Stops where the file should end: a small archive can hold more than any device. */
async function unpack(packed: Blob, size: number): Promise<Blob> {
  let length = 0;
  const limit = new TransformStream<Uint8Array, Uint8Array>({
    transform: (chunk, controller) => {
      length += chunk.length;
      if (length > size) controller.error(new Error("Invalid ZIP (a file is longer than it says)"));
      else controller.enqueue(chunk);
    },
  });
  const unpacked = packed.stream().pipeThrough(new DecompressionStream("deflate-raw")).pipeThrough(limit);
  return new Response(unpacked).blob();
}
